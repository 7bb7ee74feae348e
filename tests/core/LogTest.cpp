/*
 * Checks where WriteLog puts a line, what it adds to it, and what happens when the log is full or
 * switched off.
 */
#include "engine/core/Log.h"

#include <gtest/gtest.h>

#include "tests/World.h"

TEST(Log, Lines) {
    World w;
    EngineLog& log = *w.Playing.Log;
    log = {};
    w.Playing.Root->GotoAndStop(5);
    WriteLog("title");
    EXPECT_EQ(log.StartupLog, "title\r\n");

    // From BeginGame on, lines go to GameLog instead of StartupLog.
    w.Playing.Root->GotoAndStop("BeginGame");
    w.Playing.NewVersion = 12;
    WriteLog("a");
    WriteLog("a");
    WriteLog("a", false, true);
    log.TimeMonitoring = true;
    log.MonitorStartTime = w.Now - 40;
    WriteLog("b");
    // Three calls with "a" leave two lines, as the one with the flag adds nothing after an equal
    // line. The 40 is the time since MonitorStartTime.
    EXPECT_EQ(log.GameLog, "a( ENTERFRAME=12)\r\na( ENTERFRAME=12)\r\nb(40 ENTERFRAME=12)\r\n");

    WriteLog(std::string(30001, 'x'));
    EXPECT_EQ(log.GameLog.size(), 30000u);
}

TEST(Log, FatalLinesAreNeverSilent) {
    World w;
    w.Game.LogEnabled = false;
    std::string before = w.Playing.Log->GameLog;
    WriteLog("just so");
    WriteLog("FATAL ERROR: no clip");
    EXPECT_EQ(w.Errors, std::vector<std::string>{"FATAL ERROR: no clip"});
    EXPECT_EQ(w.Playing.Log->GameLog, before);
    w.Errors.clear();
}
