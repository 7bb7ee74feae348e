#pragma once

#include <map>
#include <string>

namespace stage {
class Clip;
class Stage;
}  // namespace stage

// What clips do by themselves when they reach a marked frame, by the marker's word:
//   rest          stays here while no task drives the clip
//   finish        ends the task that drives the clip
//   walk NAME     one round of the walk "Lateral", "Front" or "Back" is over
//   sound NAME    plays a sound
using MarkerAction = void (*)(stage::Clip& clip, const std::string& argument);
const std::map<std::string, MarkerAction>& MarkerActions();

// Gives every clip its record, runs the code behind its class, and serves the markers.
void ServeClips(stage::Stage& stage);
