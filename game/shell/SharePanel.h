#pragma once

// Asks the player to tell friends about the game ("mcFacebookShare"). A task shows it, where an
// address for that is configured.
void SetUpSharePanel();
