/*
 * Opens links through the stage and puts together the address of the game's page from the names
 * kept in the document.
 */
#include "engine/core/Web.h"

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Languages.h"
#include "stage/Stage.h"

void getURL(const std::string& address) { engine->Stage->OpenLink(address); }

std::string LanguagePageUrl(const std::string& language, bool secure) {
    const Document& game = *engine->Game;
    if (game.MakerSiteUrl.empty()) return "";
    std::string site = (secure ? "https://" : "http://") + game.MakerSiteUrl;
    // Spanish has a folder and a page name of its own; the other languages share one name and
    // differ in the code at its end.
    if (language == "Spanish") return site + "juegos_flash/" + game.SpanishPageName + "_es.html";
    return site + "flash_games/" + game.PageName + "_" + LanguageIsoCode(language) + ".html";
}

std::string EscapeUrlChars(const std::string& text) {
    std::string escaped;
    // "a:/b" becomes "a%3A%2Fb". Other characters pass unchanged, even a percent sign.
    for (char letter : text) {
        if (letter == ':')
            escaped += "%3A";
        else if (letter == '/')
            escaped += "%2F";
        else
            escaped += letter;
    }
    return escaped;
}
