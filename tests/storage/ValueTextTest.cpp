/*
 * Pins down the text form of single saved values: a letter for the kind, a percent sign, then the
 * content. ExpectKept goes both ways, ExpectRefused tries texts that do not fit the wanted type.
 * Items are written by index and clips by path, so a World has to exist first.
 */
#include "engine/storage/ValueText.h"

#include <gtest/gtest.h>

#include "tests/World.h"

namespace {

template <typename Held>
void ExpectKept(const Held& value, const std::string& text) {
    EXPECT_EQ(EncodeValue(value), text);
    Held read{};
    EXPECT_TRUE(DecodeValue(text, read)) << text;
    EXPECT_EQ(read, value) << text;
}

template <typename Held>
void ExpectRefused(Held value, std::initializer_list<const char*> texts) {
    for (std::string text : texts) {
        // Starts from a known value, so a decoder that writes before it finds the fault is caught.
        Held read = value;
        EXPECT_FALSE(DecodeValue(text, read)) << text;
        EXPECT_EQ(read, value) << text;
    }
}

}  // namespace

TEST(ValueText, KeepsEveryKindOfValue) {
    World w;
    w.Scene("CUARTO_A");
    objItem* box = w.Thing("mcCaja", 100, 400);
    std::string number = std::to_string(box->Index);

    ExpectKept(true, "B%t");
    ExpectKept(-12, "N%-12");
    ExpectKept(0.1, "N%0.1");
    ExpectKept(1e21, "N%1e+21");
    // Percent becomes %0, hash %1 and carriage return %2, while the line feed stays.
    ExpectKept(std::string("50% de #algo#\r\nmás"), "S%50%0 de %1algo%1%2\nmás");
    ExpectKept(Value(), "U%");
    ExpectKept(Value("Normal"), "S%Normal");
    ExpectKept(Value(3), "N%3");
    ExpectKept(std::optional<std::string>(), "U%");
    ExpectKept(box, "I%" + number);
    ExpectKept<objItem*>(nullptr, "U%");
    ExpectKept(box->mc->Child("mcGraph"), "M%mcCuartoA.mcCaja.mcGraph");
    // Inside a list # parts the elements, and their own percent sign turns into &.
    ExpectKept(std::vector<objItem*>{nullptr, box}, "A%U&#I&" + number);
    ExpectKept(std::vector<std::string>{"", "a#b"}, "A%S&#S&a%1b");
    ExpectKept(std::vector<int>(), "A%");
}

TEST(ValueText, RefusesWhatIsNoSuchValue) {
    World w;
    w.Scene("CUARTO_A");
    objItem* box = w.Thing("mcCaja", 100, 400);
    ExpectRefused(true, {"", "B", "B%", "B%x", "N%1", "U%"});
    // An int takes no fraction, nothing beyond its 32 bits, such as 3000000000, and no trailing
    // space.
    ExpectRefused(7, {"", "N%", "N%x", "N%2.5", "N%3000000000", "N%1 ", "S%1"});
    ExpectRefused(7.5, {"", "N%", "N%x", "N%NaN", "N%Infinity", "N%1e999", "N&1"});
    ExpectRefused(box, {"", "I%", "I%0", "I%-1", "I%999", "I%99999999999", "T%1", "U&"});
    ExpectRefused(std::vector<int>{1}, {"", "A&", "A%N&1#", "A%N&1#N%2", "A%S&1", "N%1"});
}

// A task may still drive a clip that its parent no longer shows.
TEST(ValueText, AClipThatIsGoneIsReplaced) {
    World w;
    w.Scene("CUARTO_A");
    stage::Clip* gone = w.Stage.MakeEmpty("mcHumo");
    // Outside the stage there is no path to write, so the read clip is a new one without a parent.
    EXPECT_EQ(EncodeValue(gone), "M%");
    stage::Clip* read = nullptr;
    EXPECT_TRUE(DecodeValue("M%", read));
    ASSERT_TRUE(read);
    EXPECT_FALSE(read->Parent());
}
