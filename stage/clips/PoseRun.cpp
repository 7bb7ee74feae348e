/*
 * Turns a line of poses into steps and finds the posture for a frame, either by the frames between
 * the steps or by spreading the steps over the clip. Read must succeed first, and the postures
 * must match Steps one to one.
 */
#include "stage/clips/PoseRun.h"

#include <sstream>

namespace stage {

bool PoseRun::Read(const std::string& text,
                   const std::map<std::string, std::vector<std::string>>& known) {
    std::istringstream words(text);
    int after = 0;
    for (std::string word; words >> word;) {
        if (std::isdigit(static_cast<unsigned char>(word.front()))) {
            // A number needs a pose before it and may not follow another number; four characters
            // at most also keep stoi in range.
            if (Steps.empty() || after > 0 || word.size() > 4) return false;
            after = std::stoi(word);
            if (after == 0) return false;
            continue;
        }
        if (word == "." && Steps.empty()) return false;
        // The word after the first step settles whether the run is timed; later ones must agree.
        if (Steps.size() == 1) Timed = after > 0;
        if (!Steps.empty() && Timed != (after > 0)) return false;
        if (auto run = known.find(word); run != known.end() && after == 0) {
            // A walk that goes on begins with the pose that it ended on.
            for (const std::string& pose : run->second)
                if (Steps.empty() || Steps.back().Pose != pose) Steps.push_back({pose, 0});
            continue;
        }
        Steps.push_back({word == "." ? Steps.back().Pose : word, after});
        after = 0;
    }
    return !Steps.empty() && after == 0;
}

int PoseRun::Frames() const {
    int frames = 1;
    for (const Step& step : Steps) frames += step.After;
    return frames;
}

Posture PoseRun::At(int frame, int count, const std::vector<Posture>& postures) const {
    double passed = frame - 1;
    size_t step = 0;
    if (Timed) {
        while (step + 1 < Steps.size() && passed >= Steps[step + 1].After)
            passed -= Steps[++step].After;
        if (step + 1 == Steps.size()) return postures.back();
        // Eased at both ends: 2 frames into a step of 5 give 0.4, which becomes 0.16 * 2.2 =
        // 0.352.
        double share = passed / Steps[step + 1].After;
        return Blend(postures[step], postures[step + 1], share * share * (3 - 2 * share));
    }
    if (count < 2 || Steps.size() < 2) return postures.front();
    // With 3 steps over 11 frames, frame 4 gives 3 * 2 / 10 = 0.6, between the first two poses.
    double at = passed * double(Steps.size() - 1) / (count - 1);
    step = size_t(at);
    if (step + 1 >= Steps.size()) return postures.back();
    return Blend(postures[step], postures[step + 1], at - double(step));
}

}  // namespace stage
