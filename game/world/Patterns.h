#pragma once

#include <string>

#include "game/world/Room.h"

// What happens again and again in the rooms, each as the same small flow.

// A new game that starts in this room, for whoever works on it: with these things carried, and what
// is added behind them.
Flow TryOut(Room& room, std::initializer_list<const char*> carried);

// A click on a thing that lies in the room: walk there, bend or reach (a pose of the character),
// take it. Its caption in the inventory stands in the table.
Flow PickUp(Thing thing, const std::string& side, const std::string& pose);
// The same for a thing that turns into another one when it is taken.
Flow TakeOver(Thing thing, const std::string& side, const std::string& pose,
              const std::string& gained);

// To a guide, and a hand stretched out there (a pose of the character); what follows happens when
// it has got there.
void ReachAt(Flow& flow, const std::string& guide, const std::string& side,
             const std::string& pose);

// Matches lie in several rooms, but the player carries one at a time: a second one stays where it
// is.
Flow TakeMatch(Thing match, const std::string& side, const std::string& pose);

// The thing does nothing when it is clicked.
Thing NoClick(Thing thing);

// An arrow that leads to another room: the side that the character leaves by, the room, the side
// that it looks to on arrival and the clip there that it arrives at.
Flow ExitArrow(Room& room, const std::string& direction, const std::string& scene,
               const std::string& side, const std::string& guide);
// An arrow to a room that has something to say about its visitors: its entry flow decides.
Flow IntroArrow(Room& room, const std::string& direction, const std::string& targetRoom);

// Opens the channel of the wing's own Vexling; hidden as long as there are no channels.
void LinkButton(Room& room, const std::string& name, const std::string& clip,
                const std::string& vexling);

// "Asustado", with the sound that goes with it.
void Scare(Flow& flow);
// "Normal" again, whatever held the face.
void CalmDown(Flow& flow, const std::string& character = CURRENT);

// A countdown that the action "ACTIVA_TIMER_" and the name starts and "DESACTIVA_TIMER_" stops. It
// queues `flow` when it ends.
Step Countdown(Room& room, const std::string& name, int seconds, const std::string& flow);
// Catches the controlled character inside a clip's shape; armed from the start.
Step DangerZone(Room& room, const std::string& name, const std::string& zoneClip,
                const std::string& flow);

// The end of every lost danger: after a pause the screen for the cause, PIERDE_<name>_1 to _n, with
// the label of that number ("ryuk1"); then the room is put back by what the script adds. The last
// call drops the causes.
Flow LoseFlow(Room& room, const std::string& name, int causes, const std::string& label, int pause);
void EndLoseFlow(Flow& flow, const std::string& name, int causes);

// The winner's errand is off: his phone, pen and notebook leave the inventory, which shows
// everybody's things again.
void TakeErrandBack(Flow& flow);

// The game is lost at once: the screen for the cause; then the room is put back by what the script
// adds.
void LoseWith(Flow& flow, const std::string& cause);
