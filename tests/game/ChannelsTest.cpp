/*
 * Starts the whole game, goes through the menu and performs the tasks that lead to a video page,
 * to see that the address opened belongs to the vexling named on the button.
 */
#include "game/world/Channels.h"

#include <gtest/gtest.h>

#include "engine/core/Value.h"
#include "engine/items/objItem.h"
#include "engine/tasks/objFriend.h"
#include "engine/tasks/objTask.h"
#include "tests/shell/Program.h"

namespace {

// "BOTON_QUENNA_RYUK" and "BOTON_QUENNA" both belong to Quenna.
TEST(Channels, EveryButtonOpensItsOwnVexlingsPage) {
    constexpr char kSite[] = "https://videos.example/";
    Program program;
    program.Start();
    program.Run->Game.VideoChannelsUrl = kSite;
    // The entries of ChannelOf are changed in place, so their addresses are emptied again at the
    // end.
    for (std::string vexling : {"QUENNA", "YSELDE", "DUSTO", "TAMBLO"})
        ChannelOf(vexling).VideoUrl = kSite + vexling;
    program.Press("mcPresentation.btnMainJugar");
    program.Press("mcPresentation.btnMainContinuar");
    program.Load();

    int opened = 0;
    for (objTask* task : program.Run->Playing.Tasks) {
        bool isChannel = task->ID == "LINK_KETTARO";
        if (!isChannel && !task->ID.starts_with("CALL_LOAD_")) continue;
        const std::string& button = task->OwnerFriend->Item->ID;
        // BOTON_QUENNA_RYUK splits into BOTON, QUENNA and RYUK, so the name is the second part.
        const Channel channel = ChannelOf(Split(button, '_')[1]);
        program.OpenedLinks.clear();
        task->Perform();
        EXPECT_EQ(program.OpenedLinks,
                  std::vector{isChannel ? kSite + channel.Name : channel.VideoUrl})
            << button;
        opened++;
    }
    // Guards against a loop that passes because it found no task.
    EXPECT_EQ(opened, 24 + 4);
    for (std::string vexling : {"QUENNA", "YSELDE", "DUSTO", "TAMBLO"})
        ChannelOf(vexling).VideoUrl = "";
}

}  // namespace
