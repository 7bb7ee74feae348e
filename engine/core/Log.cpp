/*
 * Gathers log lines in two buffers in engine->Log, shows their end in the tester's window and
 * stores them on request. WriteLog is the way in: it passes fatal messages to WriteError,
 * remembers the message, and only then asks whether the log is on. SetOldLogAside has to run
 * before the first SaveLog, which overwrites the same file.
 */
#include "engine/core/Log.h"

#include <chrono>
#include <cstdio>
#include <ctime>

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/LocalStorage.h"
#include "engine/core/RootFrames.h"
#include "engine/core/Value.h"
#include "stage/Stage.h"

namespace {

constexpr char kFile[] = "log.txt";
constexpr char kLineEnd[] = "\r\n";
constexpr size_t kGameLogLength = 30000;

bool IsFatal(const std::string& message) {
    return message.find("FATAL ERROR") != std::string::npos ||
           message.find("CRITICAL ERROR") != std::string::npos;
}

std::string Now() {
    std::time_t now = std::chrono::system_clock::to_time_t(std::chrono::system_clock::now());
    char text[64];
    std::strftime(text, sizeof text, "%a %b %d %H:%M:%S %Y", std::localtime(&now));
    return text;
}

stage::Clip* LogWindow() { return engine->Root ? engine->Root->Find("mcTester.txtLog") : nullptr; }

// The window has room for the latest lines.
void ShowEndOfLog(stage::Clip& window) {
    constexpr int kLines = 29;
    std::string text = engine->Log->StartupLog + engine->Log->GameLog;
    size_t start = text.size();
    // The first hit is the line end that closes the text, so 30 searches find the start of the
    // last 29 lines. With fewer lines the search ends in npos and the whole text is shown.
    for (int i = 0; i <= kLines && start != text.npos; i++)
        start = start > 0 ? text.rfind('\n', start - 1) : text.npos;
    window.Text->Text = start == text.npos ? text : text.substr(start + 1);
}

void Keep(EngineLog& log, const std::string& line, bool onGameFrame) {
    if (!onGameFrame) {
        log.StartupLog += line + kLineEnd;
        return;
    }
    log.GameLog += line + kLineEnd;
    // Cuts from the front by length, not by line, so the oldest line may lose its beginning: of
    // 30050 characters the first 50 go. StartupLog is not cut here.
    if (log.GameLog.size() > kGameLogLength + 1)
        log.GameLog.erase(0, log.GameLog.size() - kGameLogLength);
}

}  // namespace

void WriteError(const std::string& message) {
    if (engine && engine->Game && engine->Game->ShowError)
        engine->Game->ShowError(message);
    else
        std::fprintf(stderr, "%s\n", message.c_str());
}

void WriteStopReason() {
    // WriteLog has already passed a fatal message on, so it is not told twice.
    if (!IsFatal(engine->Log->LastMessage)) WriteError(engine->Log->LastMessage);
}

void WriteLog(const std::string& message, bool withDate, bool skipIfRepeated,
              std::source_location caller) {
    // Stands before the check for an engine, so that fatal messages get out even without one.
    if (IsFatal(message)) WriteError(message);
    if (!engine || !engine->Game) return;
    EngineLog& log = *engine->Log;
    if (skipIfRepeated && message == log.LastMessage) return;
    // Kept even while the log is off, since WriteStopReason needs it.
    log.LastMessage = message;
    const Document& game = *engine->Game;
    if (!game.LogEnabled) return;

    std::string line = message;
    bool onGameFrame = IsOnGameFrame();
    if (onGameFrame) {
        line += "(";
        if (log.TimeMonitoring) line += NumberToText(engine->Stage->Clock() - log.MonitorStartTime);
        line += " ENTERFRAME=" + std::to_string(engine->NewVersion) + ")";
    }
    if (withDate) line += Now();
    if (log.AppendCaller)
        line += std::string(" ....[") + caller.function_name() + ":" +
                std::to_string(caller.line()) + "]";
    if (game.TestVersion || game.SaveLog) Keep(log, line, onGameFrame);

    if (stage::Clip* window = LogWindow(); window && window->Visible) ShowEndOfLog(*window);
}

void SetTimeMonitoring(bool on) {
    engine->Log->TimeMonitoring = on;
    if (!on) return;
    WriteLog("Empieza monitoreo por tiempo");
    engine->Log->MonitorStartTime = engine->Stage->Clock();
    WriteLog("Se inicio el monitoreo de tiempo");
}

void ToggleLogWindow() {
    stage::Clip* window = LogWindow();
    if (!window) return;
    window->Visible = !window->Visible;
    // Lines written while the window was hidden have not reached it yet.
    ShowEndOfLog(*window);
}

void SetOldLogAside() {
    std::string log = engine->Game->SaveLog ? ReadStorage(kFile) : "";
    // The old file is emptied only once its copy has been kept.
    if (!log.empty() && WriteStorage("log_before.txt", log)) WriteStorage(kFile, "");
}

void SaveLog() {
    if (!engine->Game->SaveLog) return;
    const EngineLog& log = *engine->Log;
    WriteStorage(kFile, log.StartupLog + "\r\n" + log.GameLog);
}
