#pragma once

// Two keypads ask for four digits that are written on the wall of another room. Each game draws
// its own code out of four.

// Once the rooms are there.
void DrawSecretCodes();
// Every pass: the pictures show what was drawn, or what a saved game brought back.
void ShowSecretCodes();
