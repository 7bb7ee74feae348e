/*
 * Reads poses as angles from a text table and builds the joints of a body from one row. The
 * lengths come from the figure, so places such as the height of the hip are worked out here. Limbs
 * are added from back to front, and the view decides which arms go behind the legs and which over
 * the body.
 */
#include "stage/clips/PoseTable.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <numbers>
#include <sstream>

namespace stage {
namespace {

// Added to the reach of the legs, which ends at the ankle.
constexpr double kSole = 9;

constexpr const char* kValues[] = {"hip", "up", "shadow", "turn", "body", "head", "aL",
                                   "fL",  "hL", "aR",     "fR",   "hR",   "lL",   "kL",
                                   "tL",  "sL", "lR",     "kR",   "tR",   "sR"};

// "hands left point" sets the left hand alone, "hands point" sets both. A form other than open or
// point makes the row unreadable.
bool ReadHands(std::istream& words, PoseRow& row) {
    std::string first;
    words >> first;
    std::string which = first == "left" || first == "right" ? first : "both";
    std::string hand = first;
    if (which != "both") words >> hand;
    if (which != "left") row.RightHand = hand;
    if (which != "right") row.LeftHand = hand;
    return hand == "open" || hand == "point";
}

// "name  aL 10 fL -6 ... hands open face Asustado"
bool ReadRow(std::istream& words, PoseRow& row) {
    std::string word;
    while (words >> word) {
        if (word == "hands") {
            if (!ReadHands(words, row)) return false;
        } else if (word == "face") {
            if (!(words >> row.Face)) return false;
        } else {
            bool isKnown =
                std::find(std::begin(kValues), std::end(kValues), word) != std::end(kValues);
            if (!isKnown || !(words >> row.Values[word])) return false;
        }
    }
    // A name that tells no view makes the row a fault, even when its values are good.
    return !row.View.empty();
}

double Radians(double degrees) { return degrees * std::numbers::pi / 180; }

SvgTransform Turned(Point at, double angle) {
    // The points of a limb are rotated first and then moved, so it turns about its own joint.
    return {
        {{TransformStep::Kind::Translate, {at.X, at.Y}}, {TransformStep::Kind::Rotate, {angle}}}};
}

// Builds the joints of one body in one pose, from the ground up.
struct BodyMaker {
    const PoseRow& Row;
    const BodyLengths& Lengths;
    const PartFinder& Find;

    bool IsSide() const { return Row.View == "lateral"; }

    static void AddLimb(Joint& to, Joint limb) {
        // The limb is stored as a constant copy, so it must be complete before it is added.
        to.Pieces.push_back({{}, std::make_shared<const Joint>(std::move(limb))});
    }

    void AddPart(Joint& to, const std::string& part, double scaleX = 1) {
        // A figure without this drawing goes without the part. A scaleX of -1 mirrors it.
        if (std::shared_ptr<const Drawing> art = Find(part))
            to.Pieces.push_back({{{scaleX, 0, 0, 1, 0, 0}, 1, nullptr, art}, nullptr});
    }

    // The hip is as high as the straighter leg makes it.
    double HipHeight() const {
        // A hip given in the row is taken as it is, without the sole or "up".
        if (Row.Values.contains("hip")) return Row.Get("hip");
        double highest = 0;
        for (std::string side : {"L", "R"}) {
            double thigh = Radians(Row.Get("l" + side));
            // The knee's angle adds to the thigh's. With both lengths 30, a thigh at 60 and a knee
            // at -60 reach 15 + 30 = 45, while a straight leg reaches 60 and sets the hip at 69.
            double shin = thigh + Radians(Row.Get("k" + side));
            double reach = Lengths.Knee * std::cos(thigh) + Lengths.Ankle * std::cos(shin);
            highest = std::max(highest, Row.Get("s" + side, 1) * reach);
        }
        return kSole + highest + Row.Get("up");
    }

    Joint Shadow() {
        Joint shadow = {"shadow", {}, {}};
        // The shadow shrinks as the body rises: "up" 30 gives 0.8, and from 60 on it stays 0.6. A
        // body turned by more than 45 degrees gets 1.5 in width alone. A value in the row replaces
        // either size.
        bool lies = std::abs(Row.Get("turn")) > 45;
        double size = Row.Get("shadow", lies ? 1.5 : 1 - std::min(Row.Get("up"), 60.0) / 150);
        shadow.Turn.Steps.push_back({TransformStep::Kind::Scale, {size, lies ? 1 : size}});
        AddPart(shadow, "shadow");
        return shadow;
    }

    Joint Leg(const std::string& name, const std::string& side, double x) {
        Joint leg = {name, Turned({x, 0}, Row.Get("l" + side)), {}};
        // The stretch stands after the turn, so it runs along the leg and takes shin and foot with
        // it.
        leg.Turn.Steps.push_back({TransformStep::Kind::Scale, {1, Row.Get("s" + side, 1)}});
        Joint shin = {"lower-leg", Turned({0, Lengths.Knee}, Row.Get("k" + side)), {}};
        Joint foot = {"foot", Turned({0, Lengths.Ankle}, Row.Get("t" + side)), {}};
        AddPart(foot, IsSide() ? "foot-side" : "foot-front");
        // With tall boots the foot is added last and covers the lower leg.
        if (Lengths.TallBoots) AddPart(shin, "lower-leg");
        AddLimb(shin, foot);
        if (!Lengths.TallBoots) AddPart(shin, "lower-leg");
        AddLimb(leg, shin);
        AddPart(leg, "upper-leg");
        return leg;
    }

    Joint Arm(const std::string& name, const std::string& side, const std::string& upperArm) {
        double x = IsSide() ? 0 : side == "L" ? -Lengths.ShoulderX : Lengths.ShoulderX;
        Joint arm = {name, Turned({x, -Lengths.ShoulderY}, Row.Get("a" + side)), {}};
        Joint lower = {"lower-arm", Turned({0, Lengths.Elbow}, Row.Get("f" + side)), {}};
        Joint hand = {"hand", Turned({0, Lengths.Wrist}, Row.Get("h" + side)), {}};
        const std::string& form = side == "L" ? Row.LeftHand : Row.RightHand;
        // The left hand is the same drawing mirrored, except from the side.
        AddPart(hand, form.empty() ? "hand" : "hand-" + form, !IsSide() && side == "L" ? -1 : 1);
        AddLimb(lower, hand);
        AddPart(lower, "lower-arm");
        AddLimb(arm, lower);
        AddPart(arm, upperArm);
        return arm;
    }

    Joint Head(const std::string& name) {
        return {name, Turned({0, -Lengths.Neck}, Row.Get("head")), {}};
    }

    // What lies behind the legs but turns with the body.
    Joint Behind() {
        // Turns by the same angle as the upper body. Two joints are needed because the legs are
        // painted between them.
        Joint behind = {"behind", Turned({}, Row.Get("body")), {}};
        if (Row.View == "front") {
            Joint hair = Head("hair-behind");
            AddPart(hair, "hair-behind-front");
            AddLimb(behind, hair);
        } else {
            AddLimb(behind, Arm("arm-left", "L", "upper-arm-far"));
            if (!IsSide()) AddLimb(behind, Arm("arm-right", "R", "upper-arm-far"));
        }
        return behind;
    }

    Joint UpperBody() {
        Joint upper = {"upper-body", Turned({}, Row.Get("body")), {}};
        AddPart(upper, "torso-" + Row.View);
        if (Row.View == "front") {
            AddLimb(upper, Arm("arm-left", "L", "upper-arm-left"));
            AddLimb(upper, Arm("arm-right", "R", "upper-arm-right"));
        }
        AddLimb(upper, Head("head"));
        // From the side the right arm comes after the head and lies over it, while the left one is
        // in Behind.
        if (IsSide()) AddLimb(upper, Arm("arm-right", "R", "upper-arm-side"));
        return upper;
    }

    Joint Body() {
        Joint hip = {"hip", Turned({0, -HipHeight()}, Row.Get("turn")), {}};
        double apart = IsSide() ? 2 : Lengths.Leg;
        AddLimb(hip, Behind());
        AddLimb(hip, Leg("leg-left", "L", -apart));
        AddLimb(hip, Leg("leg-right", "R", apart));
        AddLimb(hip, UpperBody());
        Joint body;
        if (IsSide() && Lengths.FacesLeft)
            body.Turn.Steps.push_back({TransformStep::Kind::Scale, {-1, 1}});
        // The shadow hangs on the body and not on the hip, so it neither rises nor turns with the
        // hip. A "shadow" of 0 leaves it out.
        if (Row.Get("shadow", 1) > 0) AddLimb(body, Shadow());
        AddLimb(body, hip);
        return body;
    }
};

}  // namespace

std::string ViewOf(const std::string& pose) {
    // The view may stand anywhere in the name: "stand-back-2" is "back".
    for (const char* view : {"front", "lateral", "back"})
        if (pose.find(std::string("-") + view) != pose.npos) return view;
    return "";
}

double PoseRow::Get(const std::string& name, double otherwise) const {
    auto found = Values.find(name);
    return found == Values.end() ? otherwise : found->second;
}

std::vector<std::string> PoseTable::Read(const std::filesystem::path& file) {
    std::vector<std::string> faults;
    std::ifstream stream(file);
    std::string line;
    for (int number = 1; std::getline(stream, line); number++) {
        std::istringstream words(line.substr(0, line.find('#')));
        std::string name;
        if (!(words >> name)) continue;
        bool good = !Rows.contains(name);
        if (name.ends_with(":")) {
            std::vector<std::string>& run = Runs[name.substr(0, name.size() - 1)];
            for (std::string pose; words >> pose;) {
                // A pose has to stand above the run that names it; an unknown one is reported and
                // still kept in the run.
                good = good && Rows.contains(pose);
                run.push_back(pose);
            }
        } else {
            Rows[name].View = ViewOf(name);
            good = ReadRow(words, Rows[name]) && good;
        }
        if (!good)
            faults.push_back(file.filename().string() + ":" + std::to_string(number) + ": \"" +
                             name + "\" cannot be read");
    }
    return faults;
}

Posture MakePosture(const PoseRow& row, const BodyLengths& lengths, const PartFinder& find) {
    Joint body = BodyMaker{row, lengths, find}.Body();
    return {row.View, row.Face, "", std::make_shared<const Joint>(std::move(body))};
}

}  // namespace stage
