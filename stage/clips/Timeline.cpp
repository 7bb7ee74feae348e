/*
 * Reads the attributes that tell at which frames an SVG element is there, moves or carries a mark.
 * Frames are written counting from 1 within the frames around the element, and the readers shift
 * them by around.First - 1 into the frames of the clip. The Take helpers eat their piece from the
 * front of a string_view. What ReadSpans, ReadKeys and ReadMarks can't use goes to files.Fault,
 * and they still return the rest of what they have.
 */
#include "stage/clips/Timeline.h"

#include <algorithm>
#include <cmath>

#include "stage/clips/Names.h"

namespace stage {
namespace {

// Whole numbers from 1.
bool TakeFrame(std::string_view& text, int& frame) {
    double number = 0;
    // Working on a copy leaves text and frame untouched on failure, which lets ReadMarks try for a
    // number and go on with the word.
    std::string_view rest = text;
    if (!TakeNumber(rest, number) || number < 1 || number != std::floor(number)) return false;
    text = rest;
    frame = int(number);
    return true;
}

// An empty text gives no parts, "a;b;" gives two and "a;;b" three, the middle one empty. The parts
// point into the caller's string, which has to outlive them.
std::vector<std::string_view> Parts(std::string_view text, char between) {
    std::vector<std::string_view> parts;
    while (!text.empty()) {
        size_t end = std::min(text.find(between), text.size());
        parts.push_back(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return parts;
}

// "5" becomes 5 to 5, and "9-3" fails. A failure can leave text partly eaten, so callers stop
// there.
bool TakeSpan(std::string_view& text, Span& span) {
    if (!TakeFrame(text, span.First)) return false;
    span.Last = span.First;
    if (!text.starts_with('-')) return true;
    text.remove_prefix(1);
    return TakeFrame(text, span.Last) && span.Last >= span.First;
}

struct KeyText {
    int Frame = 0;
    // How the movement arrives at this key; ReadKeys stores it as ToNext of the key before.
    Key::Way Way = Key::Way::Eased;
    SvgTransform Place;
};

bool ReadKey(std::string_view text, KeyText& key) {
    if (!TakeFrame(text, key.Frame)) return false;
    if (text.starts_with("even") || text.starts_with("jump"))
        key.Way = TakeWord(text) == "even" ? Key::Way::Even : Key::Way::Hold;
    std::optional<SvgTransform> place = ReadTransform(text);
    if (place) key.Place = *place;
    return place.has_value();
}

// Placed inside `outer`, without losing whole turns.
std::optional<Pose> Placed(const SvgTransform& inner, const Matrix& outer) {
    std::optional<Pose> own = ToPose(inner);
    std::optional<Pose> around = ToPose(outer);
    std::optional<Pose> pose = ToPose(inner.Matrix().Then(outer));
    if (!own || !around || !pose) return {};
    // A matrix can't tell 370 degrees from 10, so the turns are added up separately: with turned
    // at 370 and the pose at 10, one whole turn is added. Mirrored surroundings reverse the
    // direction, hence the sign.
    double turned = around->Rotation + (around->ScaleX < 0 ? -1 : 1) * own->Rotation;
    pose->Rotation += 360 * std::round((turned - pose->Rotation) / 360);
    pose->Alpha = own->Alpha;
    return pose;
}

bool IsWalk(std::string_view direction) {
    return direction == "Front" || direction == "Lateral" || direction == "Back";
}

}  // namespace

std::vector<Span> ReadSpans(SvgFiles& files, const SvgNode& element, const Frames& around) {
    std::vector<Span> spans;
    std::string value = element.Value("data-on");
    std::string_view text = value;
    while (!text.empty()) {
        Span span;
        if (!TakeSpan(text, span) || span.Last > around.Count()) {
            files.Fault(element, "data-on=\"" + value + "\": frames lie between 1 and " +
                                     std::to_string(around.Count()));
            break;
        }
        spans.push_back({around.First + span.First - 1, around.First + span.Last - 1});
    }
    // Within a state, no spans means the whole state. Outside of states the list stays empty,
    // which stands for every frame.
    if (spans.empty() && !around.Always) spans.push_back({around.First, around.Last});
    return spans;
}

std::vector<Key> ReadKeys(SvgFiles& files, const SvgNode& element, const SvgTransform& place,
                          const Matrix& outer, const Frames& around) {
    std::vector<Key> keys;
    auto add = [&](int frame, const SvgTransform& moved) {
        std::optional<Pose> pose = Placed(moved, place.Matrix().Then(outer));
        if (!pose) files.Fault(element, "what can be moved or named must not be skewed");
        keys.push_back({around.First + frame - 1, pose.value_or(Pose{})});
    };
    // The element's own place is the key at frame 1. It is there before the loop, so keys.back()
    // always has something to return.
    add(1, {});
    std::string value = element.Value("data-keys");
    for (std::string_view part : Parts(value, ';')) {
        KeyText key;
        bool good = ReadKey(part, key);
        int last = keys.back().Frame - around.First + 1;
        if (!good || key.Frame <= last || key.Frame > around.Count()) {
            files.Fault(element, "data-keys: \"" + std::string(part) +
                                     "\" is no key between frame " + std::to_string(last + 1) +
                                     " and " + std::to_string(around.Count()));
            break;
        }
        // Has to come before add, which makes the new key the last one.
        keys.back().ToNext = key.Way;
        add(key.Frame, key.Place);
    }
    return keys;
}

std::vector<Marker> ReadMarks(SvgFiles& files, const SvgNode& element, const Frames& around) {
    std::vector<Marker> marks;
    std::string value = element.Value("data-marks");
    for (std::string_view part : Parts(value, ';')) {
        std::string_view text = part;
        // Without a number the mark falls on the last frame: in a state from 11 to 20, "finish"
        // lands on 20 and "4 sound bang" on 14.
        int frame = around.Count();
        TakeFrame(text, frame);
        std::string word(TakeWord(text));
        std::string argument(TakeWord(text));
        bool isPlain = word == "finish" || word == "stop" || word == "rest";
        bool good = isPlain          ? argument.empty()
                    : word == "walk" ? IsWalk(argument)
                                     : word == "sound" && !argument.empty();
        if (!good || !text.empty() || frame > around.Count()) {
            files.Fault(element, "data-marks: \"" + std::string(part) + "\" is no mark within " +
                                     std::to_string(around.Count()) + " frames");
            continue;
        }
        marks.push_back({around.First + frame - 1, word, argument});
    }
    return marks;
}

int MovingFrames(const SvgNode& element) {
    int last = 1;
    std::string keys = element.Value("data-keys");
    for (std::string_view part : Parts(keys, ';')) {
        int frame = 1;
        TakeFrame(part, frame);
        last = std::max(last, frame);
    }
    std::string on = element.Value("data-on");
    for (std::string_view text = on; !text.empty();) {
        Span span;
        if (!TakeSpan(text, span)) break;
        last = std::max(last, span.Last);
    }
    // The keys and spans of a named clip itself count here, but those of its children don't.
    if (IsClipName(element.Value("data-name"))) return last;
    for (const SvgNode& child : element.Children()) last = std::max(last, MovingFrames(child));
    return last;
}

}  // namespace stage
