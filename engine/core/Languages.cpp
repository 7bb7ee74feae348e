/*
 * Settles which language the game speaks and turns it into the number by which texts are picked.
 * ChooseLanguage leaves a name in the Document, SetLanguage turns that into LanguageNumber, and
 * GotoLanguageFrame shows clips by the name itself. InitLanguages must fill the table before
 * SetLanguage searches it.
 */
#include "engine/core/Languages.h"

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "stage/Stage.h"

void InitLanguages() {
    static constexpr const char* kLanguages[][2] = {
        {"Spanish", "es"}, {"English", "en"}, {"Portugues", "pt"},
        {"Frances", "fr"}, {"Aleman", "de"},  {"Italiano", "it"},
        {"Ruso", "ru"},    {"Chino", "zh"},   {"Japones", "ja"},
    };
    // Texts are stored by these numbers, so a new language belongs at the end: one put in earlier
    // would shift the texts of those that follow.
    for (const auto& [name, code] : kLanguages)
        engine->Languages.Add(std::make_unique<objLanguage>(objLanguage{name, 0, code}));
}

objLanguage* FindLanguage(const std::string& name) {
    for (objLanguage* language : engine->Languages)
        if (language->Name == name) return language;
    return nullptr;
}

void SetLanguage() {
    // A reference, so the fallback also corrects the Document: "Klingon" becomes "English" there,
    // and the number is 2.
    std::string& name = engine->Game->Language;
    // The name may come from outside.
    if (!FindLanguage(name)) name = "English";
    engine->LanguageNumber = FindLanguage(name)->Index;
}

std::string OfferedLanguages() {
    const std::string& extra = engine->Game->ExtraLanguages;
    // Extras of "Frances;Ruso" give "Spanish;English;Frances;Ruso"; without extras no ";" is left
    // at the end.
    return "Spanish;English" + (extra.empty() ? "" : ";" + extra);
}

std::string LanguageIsoCode(const std::string& name) {
    const objLanguage* language = FindLanguage(name);
    return language ? language->IsoCode : "en";
}

void GotoLanguageFrame(stage::Clip* clip, const std::string& source) {
    const std::string& language = engine->Game->Language;
    if (clip->GotoAndStop(language)) return;
    // The words "FATAL ERROR" bring this to WriteError even with the log off, but play goes on
    // with the English frame.
    WriteLog("FATAL ERROR: No se pudo encontrar la etiqueta: " + language +
             " en el movie: " + clip->Name + " SOURCE: " + source + " !!!!!!!!!!!!!!!!!!!!");
    const stage::Clip* parent = clip->Parent();
    const stage::Clip* above = parent ? parent->Parent() : nullptr;
    WriteLog("Mov.parent.name=" + (parent ? parent->Name : ""));
    WriteLog("Mov.parent.parent.name=" + (above ? above->Name : ""));
    clip->GotoAndStop("English");
}

std::string LanguageFromUrl(const std::string& address) {
    const Document& game = *engine->Game;
    if (game.IsLocal || address.find("juego") != std::string::npos) return "Spanish";
    for (const std::string& host : game.PortalHosts)
        if (address.find(host) != std::string::npos) return "Spanish";
    return "English";
}

void ChooseLanguage(const std::string& startParameter, const std::string& programAddress) {
    Document& game = *engine->Game;
    const auto& ask = engine->Stage->Outside.AskHost;
    std::string asked = ask ? ask("GetLanguage") : "";
    game.HasBrowserScripts = !asked.empty();
    if (ask) WriteLog(game.HasBrowserScripts ? "Si soporta Scripts!!!" : "No soporta Scripts!!!");
    if (asked.empty()) asked = startParameter;
    // Empty becomes absent, so that the last case below can turn to the address.
    game.HostLanguage = asked.empty() ? std::nullopt : std::optional(asked);

    if (!game.FastTesting) engine->Stage->Sounds.StopAll();
    game.LanguageFromHost = false;
    // The first case that holds wins, so a fast test of a mobile build still speaks Spanish. Names
    // are not checked here; SetLanguage does that.
    if (game.FastTesting) {
        game.HostLanguage = game.Language = "Spanish";
    } else if (game.IsMobileApp) {
        game.LanguageFromHost = true;
        game.Language = game.LocalLanguage;
    } else if (game.IsLocal) {
        game.HostLanguage = game.Language = game.LocalLanguage;
    } else if (game.HostLanguage) {
        game.LanguageFromHost = true;
        game.Language = *game.HostLanguage;
    } else {
        game.Language = LanguageFromUrl(programAddress);
    }
}
