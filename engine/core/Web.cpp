#include "engine/core/Web.h"

#include <cstdlib>

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Languages.h"
#include "stage/Stage.h"

void getURL(const std::string& address) { engine->Stage->OpenLink(address); }

std::string LanguagePageUrl(const std::string& language, bool secure) {
    const Document& game = *engine->Game;
    if (game.MakerSiteUrl.empty()) return "";
    std::string site = (secure ? "https://" : "http://") + game.MakerSiteUrl;
    if (language == "Spanish") return site + "juegos_flash/" + game.SpanishPageName + "_es.html";
    return site + "flash_games/" + game.PageName + "_" + LanguageIsoCode(language) + ".html";
}

std::string EscapeUrlChars(const std::string& text) {
    std::string escaped;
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

std::string StripUrlPrefix(std::string address) {
    for (std::string prefix : {"http://www.", "http://", "www."})
        if (address.starts_with(prefix)) address.erase(0, prefix.size());
    return address;
}

std::string StripHttpPrefix(const std::string& address) {
    const std::string prefix = "http://";
    return address.starts_with(prefix) ? address.substr(prefix.size()) : "";
}

std::string AlternatingDigitCode(const std::string& digits) {
    int sum = 0;
    int sign = 1;
    for (char digit : digits) {
        sum += sign * (digit - '0');
        sign = -sign;
    }
    std::string code = sum < 0 ? "0" : "1";
    if (std::abs(sum) < 10) code += "0";
    return code + std::to_string(std::abs(sum));
}
