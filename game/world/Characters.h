#pragma once

// Where the characters stand when a new game begins, who the player controls first, and what their
// clips show as the story goes on.
void InitCharacters();
