#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "stage/clips/Joints.h"

// The poses of two-legged figures: angles only, so that one pose fits long and short legs.
namespace stage {

// "lateral" for "reach-lateral"; empty when the name does not tell.
std::string ViewOf(const std::string& pose);

struct PoseRow {
    std::string View;
    std::string Face = "Normal";
    // "", "open" or "point".
    std::string LeftHand;
    std::string RightHand;
    std::map<std::string, double> Values;

    double Get(const std::string& name, double otherwise = 0) const;
};

struct PoseTable {
    std::map<std::string, PoseRow> Rows;
    // Several poses under one name, such as a walk.
    std::map<std::string, std::vector<std::string>> Runs;

    // Answers what is wrong with the file, each with its line.
    std::vector<std::string> Read(const std::filesystem::path& file);
};

// The lengths between a figure's joints, each measured on the part before it.
struct BodyLengths {
    double Neck = 0;
    double ShoulderX = 0;
    double ShoulderY = 0;
    double Elbow = 0;
    double Wrist = 0;
    double Leg = 0;
    double Knee = 0;
    double Ankle = 0;
    // Boots that lie over the lower leg.
    bool TallBoots = false;
    // Drawn facing left when seen from the side.
    bool FacesLeft = false;
};

// Finds a part by its name without the figure's: "torso-front". Parts that are not there give none.
using PartFinder = std::function<std::shared_ptr<const Drawing>(const std::string& part)>;

Posture MakePosture(const PoseRow& row, const BodyLengths& lengths, const PartFinder& find);

}  // namespace stage
