#pragma once

#include <source_location>
#include <string>

struct EngineLog {
    // Lines written before the game frame, and the latest ones written on it.
    std::string StartupLog;
    std::string GameLog;
    std::string LastMessage;
    // Lines tell which function wrote them.
    bool AppendCaller = false;
    // Lines tell how many milliseconds have passed.
    bool TimeMonitoring = false;
    double MonitorStartTime = 0;
};

// Writes one line while the log is switched on. Messages with "FATAL ERROR" or "CRITICAL ERROR"
// reach the error output in any case.
void WriteLog(const std::string& message, bool withDate = false, bool skipIfRepeated = false,
              std::source_location caller = std::source_location::current());
// Tells the developer something in any case.
void WriteError(const std::string& message);
// The reason why the engine stopped is the message that was logged last.
void WriteStopReason();

void SetTimeMonitoring(bool on);
void ToggleLogWindow();
// For testers: puts the log into a file. At the start the one of the run before is put aside.
void SaveLog();
void SetOldLogAside();
