#pragma once

#include <SDL.h>

#include <functional>

#include "stage/Stage.h"

namespace stage {

// What a player does with the one open window. The program hears of it when it next looks.

inline SDL_Window* OpenWindow() {
    for (Uint32 id = 1;; id++)
        if (SDL_Window* window = SDL_GetWindowFromID(id)) return window;
}

inline void Push(Uint32 type, const std::function<void(SDL_Event&)>& fill) {
    SDL_Event event = {};
    event.type = type;
    fill(event);
    SDL_PushEvent(&event);
}

inline void PushWindowEvent(SDL_WindowEventID kind) {
    Push(SDL_WINDOWEVENT, [kind](SDL_Event& event) { event.window.event = Uint8(kind); });
}

// The window has the shape of the stage.
inline void ClickInWindow(Point at) {
    int width = 0;
    SDL_GetWindowSize(OpenWindow(), &width, nullptr);
    for (Uint32 type : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP})
        Push(type, [&](SDL_Event& event) {
            event.button.button = SDL_BUTTON_LEFT;
            event.button.state = type == SDL_MOUSEBUTTONDOWN ? SDL_PRESSED : SDL_RELEASED;
            event.button.x = int(at.X * width / kWidth);
            event.button.y = int(at.Y * width / kWidth);
        });
}

}  // namespace stage
