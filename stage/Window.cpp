/*
 * Shows a stage in an SDL window and feeds it input, ticks and time. Run is the loop: it sleeps
 * until an event, a tick or a picture is due, drains SDL's queue through TakeInput, lets the stage
 * serve its events, ticks it and paints what changed. Fit derives scale, bars and density from the
 * window's pixels, and both Show and OnStage use them, so drawing and pointing agree. Flags in
 * Screen carry closing, leaving and minimising from the event handlers to the loop. Open has to
 * succeed before Run is called.
 */
#include "stage/Window.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <csignal>
#include <cstdlib>
#include <iostream>
#include <optional>

#include "stage/Keys.h"
#include "stage/LocalTexts.h"
#include "stage/Painter.h"

namespace stage {
namespace {

// The steady clock does not jump when the system time is set, so the difference of two readings is
// a true span in milliseconds.
double Now() {
    std::chrono::duration<double, std::milli> time =
        std::chrono::steady_clock::now().time_since_epoch();
    return time.count();
}

// The right and bottom edges are already outside: an X equal to kWidth is off the stage.
bool IsOnStage(Point point) {
    return point.X >= 0 && point.Y >= 0 && point.X < kWidth && point.Y < kHeight;
}

// A terminal that is closed ends the program as a logout does, unless it was told not to care.
void EndWithTheTerminal() {
    // SDL catches SIGTERM once it has started and reports it as SDL_QUIT, so a hang-up arrives in
    // Take as an ordinary request to end.
    auto before = std::signal(SIGHUP, [](int) { std::raise(SIGTERM); });
    // std::signal tells the earlier handler only by replacing it, so an ignored SIGHUP, as under
    // nohup, has to be put back.
    if (before == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
}

// One clip with HandCursor among the ancestors is enough, so a plain child of a button shows the
// hand too. Null gives false.
bool WantsHand(const Clip* under) {
    for (; under; under = under->Parent())
        if (under->HandCursor) return true;
    return false;
}

}  // namespace

struct Window::Screen {
    SDL_Window* Window = nullptr;
    SDL_Cursor* Arrow = nullptr;
    SDL_Cursor* Hand = nullptr;
    // A new one for each stage.
    std::optional<stage::Painter> Painter;
    LocalTexts Texts;

    bool IsClosed = false;
    // The desktop wants the program to end.
    bool IsEnding = false;
    bool IsLeft = false;
    bool IsMinimized = false;
    // The window's own content was lost or has a new size.
    bool IsStale = true;

    // The stage on the window: pixels for a unit, and the bars beside it.
    double Scale = 1;
    int Left = 0;
    int Top = 0;
    // Pixels for a unit of the desktop, in which the mouse counts.
    double Density = 1;

    bool HoldsButton = false;
    std::optional<SDL_FingerID> Finger;
    // The last of several moves in a row; the others are of no use to anybody.
    std::optional<Point> Moved;

    ~Screen();
    bool Open(const std::string& title);
    void Fit();
    void Show(const Clip& root);
    void ShowPointer(const Stage& stage);

    bool IsOver() const { return IsClosed || IsEnding || IsLeft; }
    bool TakeInput(Stage& stage);
    void WaitWhileMinimized(Stage& stage);
    void Take(Stage& stage, const SDL_Event& event);
    void TakeWindowEvent(Stage& stage, const SDL_WindowEvent& event);
    void TakeButton(Stage& stage, const SDL_MouseButtonEvent& event);
    void TakeFinger(Stage& stage, const SDL_TouchFingerEvent& event);
    void TakeKey(Stage& stage, const SDL_KeyboardEvent& event);
    void SendMove(Stage& stage);
    Point OnStage(double x, double y) const;
    double PictureTime() const;
};

// The cursors and the window belong to the video subsystem and go before it is shut down. The
// checks cover an Open that gave up halfway.
Window::Screen::~Screen() {
    if (Hand) SDL_FreeCursor(Hand);
    if (Arrow) SDL_FreeCursor(Arrow);
    if (Window) SDL_DestroyWindow(Window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Window::Screen::Open(const std::string& title) {
    // Fingers speak for themselves here, and the desktop keeps its effects.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    // The click that brings the window to the front also counts as a press on the stage.
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    // Other drivers would show the pictures to nobody.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, std::getenv("XDG_RUNTIME_DIR") ? "x11,wayland" : "x11");
    SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");
    // A game that was left alone does not keep the desktop from locking its screen.
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    // SDL picks its video driver in this call, so the driver hint has to be set before it.
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    EndWithTheTerminal();
    // The pictures are made of pixels already; Wayland takes them only through its graphics
    // library.
    if (SDL_GetCurrentVideoDriver() != std::string("wayland"))
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");

    // Four fifths of the desktop, in the shape of the stage.
    SDL_Rect desktop = {0, 0, 1000, 750};
    // If this fails, desktop keeps the 1000 by 750 set above. The smaller ratio below then makes
    // the window fit both ways.
    SDL_GetDisplayUsableBounds(0, &desktop);
    double size = 0.8 * std::min(desktop.w / kWidth, desktop.h / kHeight);
    Window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                              int(kWidth * size), int(kHeight * size),
                              SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_HIDDEN);
    if (!Window) return false;
    SDL_SetWindowMinimumSize(Window, int(kWidth / 4), int(kHeight / 4));
    Arrow = SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_ARROW);
    Hand = SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_HAND);
    if (!SDL_GetWindowSurface(Window)) return false;
    // Not before: the window may have been made anew for its surface.
    SDL_ShowWindow(Window);
    Fit();
    return true;
}

void Window::Screen::Fit() {
    // On a dense display, older versions of SDL take fewer pixels than the window has.
    const SDL_Surface* pixels = SDL_GetWindowSurface(Window);
    if (!pixels) return;
    // The smaller ratio keeps the whole stage in view, and the floor of 0.1 keeps OnStage from
    // dividing by zero in a tiny window.
    Scale = std::max(0.1, std::min(pixels->w / kWidth, pixels->h / kHeight));
    // Half of what the stage leaves over: 1000 pixels around a stage drawn 800 wide give a left
    // bar of 100.
    Left = int(std::lround((pixels->w - kWidth * Scale) / 2));
    Top = int(std::lround((pixels->h - kHeight * Scale) / 2));
    int width = 0;
    SDL_GetWindowSize(Window, &width, nullptr);
    // A surface 1600 pixels wide in a window of 800 units gives 2.
    Density = double(pixels->w) / std::max(1, width);
}

void Window::Screen::Show(const Clip& root) {
    // Measured anew for each picture, so that the scale matches the surface the picture is copied
    // to.
    Fit();
    const Picture& picture = Painter->Paint(root, {0, 0, kWidth, kHeight}, Scale);
    if (picture.Changed.empty() && !IsStale) return;
    SDL_Surface* window = SDL_GetWindowSurface(Window);
    // The surface borrows the picture's pixels without copying them, so it is freed before the
    // Painter can paint again. The blit only reads them, hence the const_cast.
    SDL_Surface* pixels = SDL_CreateRGBSurfaceWithFormatFrom(
        const_cast<uint32_t*>(picture.Pixels.data()), picture.Width, picture.Height, 32,
        picture.Width * 4, SDL_PIXELFORMAT_RGB888);
    std::vector<SDL_Rect> changed;
    auto copy = [&](const PixelBox& area) {
        SDL_Rect from = {area.Left, area.Top, area.Width(), area.Height()};
        SDL_Rect to = {Left + area.Left, Top + area.Top, 0, 0};
        // SDL writes the rectangle it really filled, cut at the window's edge, back into "to"; the
        // partial update below needs just that.
        if (SDL_BlitSurface(pixels, &from, window, &to) == 0) changed.push_back(to);
    };
    if (IsStale) {
        // Blackens the bars as well, which the picture does not cover.
        SDL_FillRect(window, nullptr, 0);
        copy({0, 0, picture.Width, picture.Height});
        SDL_UpdateWindowSurface(Window);
    } else {
        for (const PixelBox& area : picture.Changed) copy(area);
        SDL_UpdateWindowSurfaceRects(Window, changed.data(), int(changed.size()));
    }
    SDL_FreeSurface(pixels);
    IsStale = false;
}

void Window::Screen::ShowPointer(const Stage& stage) {
    SDL_Cursor* wanted = WantsHand(stage.UnderPointer()) ? Hand : Arrow;
    // A cursor that could not be created is null and leaves the present one in place.
    if (wanted && SDL_GetCursor() != wanted) SDL_SetCursor(wanted);
    int shown = stage.PointerVisible ? SDL_ENABLE : SDL_DISABLE;
    if (SDL_ShowCursor(SDL_QUERY) != shown) SDL_ShowCursor(shown);
}

// Handles what is queued without waiting. True means that an event or an answer came, after which
// Run considers a new picture.
bool Window::Screen::TakeInput(Stage& stage) {
    bool isAny = false;
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        Take(stage, event);
        isAny = true;
    }
    // A move at the end of the queue has no later event to push it out.
    SendMove(stage);
    for (auto& answer : Texts.TakeAnswers()) {
        stage.Post(std::move(answer));
        isAny = true;
    }
    return isAny;
}

void Window::Screen::WaitWhileMinimized(Stage& stage) {
    stage.Sounds.Hold(true);
    while (IsMinimized && !IsOver()) {
        // With null the event stays in the queue, where TakeInput then finds it.
        SDL_WaitEvent(nullptr);
        TakeInput(stage);
    }
    stage.Sounds.Hold(false);
}

// A move is only remembered, and the next event of another kind sends it first. Moves to A and B,
// a press and a move to C reach the stage as B, press, C, so the press falls where the pointer
// really was.
void Window::Screen::Take(Stage& stage, const SDL_Event& event) {
    if (event.type == SDL_MOUSEMOTION) {
        Moved = OnStage(event.motion.x, event.motion.y);
        return;
    }
    SendMove(stage);
    switch (event.type) {
        case SDL_QUIT:
            IsEnding = true;
            break;
        case SDL_WINDOWEVENT:
            TakeWindowEvent(stage, event.window);
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            TakeButton(stage, event.button);
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            TakeFinger(stage, event.tfinger);
            break;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            TakeKey(stage, event.key);
            break;
    }
}

void Window::Screen::TakeWindowEvent(Stage& stage, const SDL_WindowEvent& event) {
    if (event.event == SDL_WINDOWEVENT_EXPOSED || event.event == SDL_WINDOWEVENT_SIZE_CHANGED)
        IsStale = true;
    if (event.event == SDL_WINDOWEVENT_CLOSE) IsClosed = true;
    if (event.event == SDL_WINDOWEVENT_MINIMIZED) IsMinimized = true;
    if (event.event == SDL_WINDOWEVENT_RESTORED) IsMinimized = false;
    // Keys let go while another window has the focus are not reported here and would otherwise
    // stay down.
    if (event.event == SDL_WINDOWEVENT_FOCUS_LOST) stage.ReleaseKeys();
    // While the button is held the drag goes on outside the window, so the pointer is not gone
    // yet.
    if (event.event == SDL_WINDOWEVENT_LEAVE && !HoldsButton) stage.PointerGone();
}

// Between the stage and the window's edge the mouse points at nothing, unless it drags something.
void Window::Screen::SendMove(Stage& stage) {
    if (!Moved) return;
    if (HoldsButton || IsOnStage(*Moved))
        stage.PointerMove(*Moved);
    else
        stage.PointerGone();
    Moved.reset();
}

// A press in the bars does not set HoldsButton, so its release is dropped too. A press on the
// stage gets its release wherever the button is let go.
void Window::Screen::TakeButton(Stage& stage, const SDL_MouseButtonEvent& event) {
    if (event.button != SDL_BUTTON_LEFT) return;
    Point at = OnStage(event.x, event.y);
    if (event.state == SDL_PRESSED && IsOnStage(at)) {
        HoldsButton = true;
        stage.PointerDown(at);
    } else if (event.state == SDL_RELEASED && HoldsButton) {
        HoldsButton = false;
        stage.PointerUp(at);
    }
}

void Window::Screen::TakeFinger(Stage& stage, const SDL_TouchFingerEvent& event) {
    int width = 0, height = 0;
    SDL_GetWindowSize(Window, &width, &height);
    // SDL gives a finger's place as a share of the window: 0.5 in a window 800 wide is 400, the
    // unit OnStage also takes from the mouse.
    Point at = OnStage(event.x * width, event.y * height);
    // The first finger on the stage acts as the pointer until it lifts; others are ignored
    // meanwhile.
    if (event.type == SDL_FINGERDOWN && !Finger && IsOnStage(at)) {
        Finger = event.fingerId;
        // A finger lands without having hovered, so the stage learns the place before the press.
        stage.PointerMove(at);
        stage.PointerDown(at);
    } else if (Finger == event.fingerId) {
        if (event.type == SDL_FINGERMOTION) return stage.PointerMove(at);
        Finger.reset();
        stage.PointerUp(at);
        stage.PointerGone();
    }
}

void Window::Screen::TakeKey(Stage& stage, const SDL_KeyboardEvent& event) {
    // A key that is held down gives one KeyDown, not a series.
    if (event.repeat) return;
    SDL_Keycode key = event.keysym.sym;
    bool isFullscreenKey = key == SDLK_F11 || (key == SDLK_RETURN && event.keysym.mod & KMOD_ALT);
    if (isFullscreenKey && event.state == SDL_PRESSED) {
        bool isFull = SDL_GetWindowFlags(Window) & SDL_WINDOW_FULLSCREEN;
        SDL_SetWindowFullscreen(Window, isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
    }
    int code = KeyCode(key);
    if (isFullscreenKey || !code) return;
    if (event.state == SDL_PRESSED)
        stage.KeyDown(code);
    else
        stage.KeyUp(code);
}

// Window units become pixels, lose the bar and are then scaled: with Density 2, Left 100 and Scale
// 2, an x of 150 becomes (300 - 100) / 2 = 100.
Point Window::Screen::OnStage(double x, double y) const {
    return {(x * Density - Left) / Scale, (y * Density - Top) / Scale};
}

// Milliseconds for which the display shows one picture.
double Window::Screen::PictureTime() const {
    // Without a known refresh rate 60 is assumed, about 16.7 ms for a picture.
    SDL_DisplayMode mode;
    int display = SDL_GetWindowDisplayIndex(Window);
    bool isKnown = SDL_GetCurrentDisplayMode(display, &mode) == 0 && mode.refresh_rate > 0;
    return 1000.0 / (isKnown ? mode.refresh_rate : 60);
}

Window::Window() : _screen(std::make_unique<Screen>()) {}

// Defined here, where Screen is complete: the unique_ptr cannot delete a type that the header only
// declares.
Window::~Window() = default;

bool Window::Open(const std::string& title) {
    if (_screen->Open(title)) return true;
    std::cerr << title << " needs a graphical desktop: no display was found to open a window on.\n";
    return false;
}

Outside Window::Outside() {
    stage::Outside outside;
    outside.Clock = Now;
    // Starts xdg-open with the address as its only argument.
    outside.OpenLink = [](const std::string& address) { SDL_OpenURL(address.c_str()); };
    // Holds a pointer to this window, so the window has to outlive every use of the function.
    outside.GetText = [this](const std::string& address, std::function<void(std::string)> answer) {
        _screen->Texts.Get(address, std::move(answer));
    };
    return outside;
}

// Only raises a flag: Run finishes its current pass and then ends. Run clears the flag when it
// starts, so an earlier call has no effect.
void Window::Leave() { _screen->IsLeft = true; }

bool Window::Run(Stage& stage) {
    Screen& screen = *_screen;
    // IsEnding stays as it is: once the desktop has asked for the end, a later Run returns false
    // at once.
    screen.IsLeft = screen.IsClosed = false;
    screen.IsStale = true;
    screen.Painter.emplace();
    double lastTick = Now();
    double lastPicture = 0;
    double heardUntil = lastTick;
    bool isChanged = true;
    while (!screen.IsOver()) {
        if (screen.IsMinimized) {
            screen.WaitWhileMinimized(stage);
            // The time spent minimised is neither made up for in ticks nor counted for the sounds.
            lastTick = heardUntil = Now();
        }
        // At 25 frames a second the next tick is due 40 ms after the last. The rate has to be
        // above 0.
        double wake = lastTick + 1000 / stage.FrameRate();
        // A waiting picture may be due before the tick, but not before the display can show
        // another one.
        if (isChanged) wake = std::min(wake, lastPicture + screen.PictureTime());
        // Rounded up, as a wait cut to whole milliseconds would end too early and make the loop
        // spin.
        int wait = int(std::ceil(wake - Now()));
        if (wait > 0) SDL_WaitEventTimeout(nullptr, wait);

        isChanged |= screen.TakeInput(stage);
        stage.ServeEvents();
        double now = Now();
        stage.Sounds.Advance(now - heardUntil);
        heardUntil = now;

        // With frames of 40 ms and a tick due at 1040, running it at 1050 sets lastTick to 1040,
        // which keeps the rhythm. At 1100 more than a frame is lost, and lastTick becomes 1100.
        double due = lastTick + 1000 / stage.FrameRate();
        if (now >= due) {
            stage.Tick();
            isChanged = true;
            // Frames that are late are not made up for.
            lastTick = now - due < 1000 / stage.FrameRate() ? due : now;
        }
        // Changes within one display period share a picture; isChanged stays set until it is
        // shown.
        if (isChanged && Now() >= lastPicture + screen.PictureTime()) {
            lastPicture = Now();
            screen.Show(stage.Root());
            screen.ShowPointer(stage);
            isChanged = false;
        }
    }
    return screen.IsLeft;
}

}  // namespace stage
