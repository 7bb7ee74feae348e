/*
 * Checks how the game settles on a language and what follows from it: the number and ISO code, the
 * labelled frame that a clip shows, and the web addresses built for it. The tests make a World,
 * set the fields of Game that matter and then call the function.
 */
#include "engine/core/Languages.h"

#include <gtest/gtest.h>

#include "engine/core/Web.h"
#include "tests/World.h"

TEST(Languages, ChosenAtStart) {
    struct Case {
        const char* Host;
        const char* Parameter;
        const char* Address;
        const char* Language;
        bool FromHost;
    };
    // The host's answer goes before the parameter, and both go before the address. An address
    // counts as Spanish for the folder juegos or for a host listed in PortalHosts.
    for (const Case& c : std::vector<Case>{
             {"Ruso", "Italiano", "", "Ruso", true},
             {"", "Italiano", "", "Italiano", true},
             {"", "", "http://x.org/juegos/1", "Spanish", false},
             {"", "", "http://portal.es/1", "Spanish", false},
             {"", "", "http://x.org/games/1", "English", false},
         }) {
        World w;
        w.Game.PortalHosts = {"portal.es"};
        w.Stage.Outside.AskHost = [&](const std::string&) { return c.Host; };
        ChooseLanguage(c.Parameter, c.Address);
        EXPECT_EQ(w.Game.Language, c.Language);
        EXPECT_EQ(w.Game.LanguageFromHost, c.FromHost) << c.Language;
        EXPECT_EQ(w.Game.HasBrowserScripts, c.Host[0] != 0);
    }
}

TEST(Languages, UnknownOnesCountAsEnglish) {
    World w;
    for (auto [name, number, code] : {std::tuple{"Ruso", 7, "ru"}, {"Klingon", 2, "en"}}) {
        EXPECT_EQ(LanguageIsoCode(name), code);
        w.Game.Language = name;
        SetLanguage();
        EXPECT_EQ(w.Playing.LanguageNumber, number);
    }
}

TEST(Languages, AClipWithoutTheLanguageShowsEnglish) {
    World w;
    stage::Clip* clip = w.Mark(w.Playing.Root, "mcTitulo", {});
    w.Animate(clip, "Spanish", 1);
    w.Animate(clip, "English", 1);
    w.Game.Language = "Spanish";
    GotoLanguageFrame(clip);
    // The labels were added behind frame 1, so Spanish lies on frame 2 and English on 3.
    EXPECT_EQ(clip->Frame(), 2);
    w.Game.Language = "Ruso";
    GotoLanguageFrame(clip);
    EXPECT_EQ(clip->Frame(), 3);
    EXPECT_EQ(w.Errors.size(), 1u);
    w.Errors.clear();
}

TEST(Web, OpensOnlyWebPages) {
    World w;
    for (const char* address :
         {"https://a.org/", "", "file:///etc/passwd", "a.org; rm -r", "http://b.org"})
        getURL(address);
    EXPECT_EQ(w.OpenedLinks, (std::vector<std::string>{"https://a.org/", "http://b.org"}));
}

TEST(Web, Addresses) {
    World w;
    EXPECT_EQ(LanguagePageUrl("Ruso"), "");
    w.Game.MakerSiteUrl = "maker.org/";
    w.Game.SpanishPageName = w.Game.PageName = "game";
    EXPECT_EQ(LanguagePageUrl("Spanish", true), "https://maker.org/juegos_flash/game_es.html");
    // Spanish has its own folder and page name. Without the second argument the address begins
    // with http.
    EXPECT_EQ(LanguagePageUrl("Chino"), "http://maker.org/flash_games/game_zh.html");
    EXPECT_EQ(EscapeUrlChars("http://a/b?c"), "http%3A%2F%2Fa%2Fb?c");
}
