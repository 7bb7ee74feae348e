#pragma once

// Moves a running value on by one step. True once it is at its goal, where it then stands exactly:
// sums of steps may miss it by a hair.
inline bool StepTowards(double& value, double step, double goal) {
    constexpr double kHair = 1e-6;
    value += step;
    bool there = step == 0 || (step < 0 ? value <= goal + kHair : value >= goal - kHair);
    if (there) value = goal;
    return there;
}
