/*
 * Writes and reads texts in a folder on the real disk, which is fresh for each test and removed
 * afterwards. Reading gives an empty text for whatever cannot be read, while writing tells by its
 * result whether it worked.
 */
#include "stage/Storage.h"

#include <gtest/gtest.h>

#include "tests/FreshPath.h"

namespace stage {
namespace {

namespace fs = std::filesystem;

struct Storage : testing::Test {
    fs::path Folder = FreshPath();
    void TearDown() override { fs::remove_all(Folder); }
};

TEST_F(Storage, KeepsTextsExactly) {
    // Neither folder exists yet; the first write has to make both.
    TextStore store(Folder / "made" / "when needed");
    // Line ends, letters beyond ASCII, a great length and a closing zero byte would each show a
    // store that changes or cuts texts.
    std::string text = "línea\r\nпривет\n" + std::string(100'000, 'x') + '\0';
    EXPECT_EQ(store.Read("slot1.txt"), "");
    EXPECT_TRUE(store.Write("slot1.txt", text));
    EXPECT_EQ(store.Read("slot1.txt"), text);
    // A shorter text must leave nothing of the longer one behind.
    EXPECT_TRUE(store.Write("slot1.txt", "short"));
    EXPECT_EQ(store.Read("slot1.txt"), "short");
}

TEST_F(Storage, AFailedWriteLeavesTheOldText) {
    TextStore store(Folder);
    ASSERT_TRUE(store.Write("slot1.txt", "old"));
    // Stands where the new text is written first.
    fs::create_directories(Folder / ".slot1.txt" / "x");
    EXPECT_FALSE(store.Write("slot1.txt", "new"));
    EXPECT_EQ(store.Read("slot1.txt"), "old");
    // A device is no folder, so nothing can be made below it.
    EXPECT_FALSE(TextStore("/dev/null/folder").Write("slot1.txt", "text"));
}

TEST_F(Storage, CanBeClaimedByOne) {
    // Held by pointer so that it can be destroyed halfway, which gives up its claim.
    auto first = std::make_unique<TextStore>(Folder);
    TextStore second(Folder);
    EXPECT_TRUE(first->Claim());
    EXPECT_FALSE(second.Claim());
    first.reset();
    EXPECT_TRUE(second.Claim());
    EXPECT_TRUE(TextStore("/dev/null/folder").Claim()) << "there is nothing to quarrel about";
}

TEST_F(Storage, NeverLeavesItsFolder) {
    TextStore store(Folder / "inner");
    // Makes the folder first, so the names below fail for what they are and not for want of a
    // folder.
    ASSERT_TRUE(store.Write("a", "text"));
    for (std::string name : {"", ".", "..", "../outside", "inner/name", "/tmp/name"}) {
        EXPECT_FALSE(store.Write(name, "text")) << name;
        EXPECT_EQ(store.Read(name), "") << name;
    }
    EXPECT_FALSE(fs::exists(Folder / "outside"));
}

}  // namespace
}  // namespace stage
