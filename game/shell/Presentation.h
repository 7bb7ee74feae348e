#pragma once

// The screens before the game: the menu, the languages, how to play, and questions about the stored
// game. Every way through them ends in the game.
void ShowPresentation();
