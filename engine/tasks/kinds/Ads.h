#pragma once

// Video ads between rooms. The game's document asks for them and shows them, and answers here.

// The ad that a task asked for is there. One that comes too late is not wanted any more.
void AdArrived();
// The ad was closed, or there is none.
void AdBreak_ResumeGame();
