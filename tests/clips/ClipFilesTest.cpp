/*
 * Writes small SVG files and a pose table into a fresh folder, reads them with ReadClipFiles and
 * checks the outcome. Read fills a new library and returns the faults; Make then puts a clip of
 * that library on a new stage, so Read has to come first. Some tests look at the classes in the
 * library, others move the clip or the pointer and look at the stage. Expected numbers follow from
 * the coordinates written in each SVG text.
 */
#include "stage/clips/ClipFiles.h"

#include <gtest/gtest.h>

#include <fstream>

#include "stage/Stage.h"
#include "tests/FreshPath.h"

using namespace stage;

namespace {

// Clip files that a test writes itself, in a folder of their own.
class ClipFilesTest : public testing::Test {
protected:
    // Each line is a pose: its name, then pairs of a joint and an angle. The file is written
    // before every test, so figures can use these poses without more preparation.
    void SetUp() override {
        std::filesystem::create_directories(_folder);
        Write("poses.txt",
              "stand-front aL 10\n"
              "reach-front aL 10 aR -90\n"
              "sit-front lL 60 kL -60 lR -60 kR 60\n");
    }
    void TearDown() override { std::filesystem::remove_all(_folder); }

    // The stream is a temporary that closes at the end of the statement, so the whole text is on
    // disk before anything reads it. Writing a name again replaces the earlier file.
    void Write(const std::string& name, const std::string& text) {
        std::ofstream(_folder / name) << text;
    }

    // The content starts on line 2.
    std::vector<std::string> Read(const std::string& content) {
        Write("a.svg", "<svg xmlns=\"http://www.w3.org/2000/svg\">\n" + content + "\n</svg>\n");
        // A new library for each reading lets a test use the same id again and again without
        // meeting the classes of the reading before.
        _library = std::make_unique<Library>();
        return ReadClipFiles(_folder, *_library);
    }

    // The name serves both as the class to make and as the name of the clip. A named part has a
    // class too, such as "mcRoom.mcLamp". The next Make replaces the stage that holds the clip.
    Clip& Make(const std::string& name) {
        _stage = std::make_unique<Stage>(*_library, _sounds, _texts);
        Clip* clip = _stage->Make(name, name);
        _stage->Root().Add(clip);
        return *clip;
    }

    // Lists the markers in their stored order as "frame word argument; ", for example "3 sound
    // creak; ". The class must exist, as the result of Find is used at once.
    std::string Marks(const std::string& name) {
        std::string text;
        for (const Marker& mark : _library->Find(name)->Markers)
            text += std::to_string(mark.Frame) + " " + mark.Word +
                    (mark.Argument.empty() ? "" : " " + mark.Argument) + "; ";
        return text;
    }

    std::filesystem::path _folder = FreshPath();
    std::unique_ptr<Library> _library;
    SoundPlayer _sounds{""};
    TextStore _texts{""};
    // Declared last and so destroyed first, while the library, sounds and texts it was made with
    // still exist.
    std::unique_ptr<Stage> _stage;
};

using Faults = std::vector<std::string>;

// The lamp's picture, 60 x 100 at scale 2 around (100, 200), covers x 40 to 160 and y 100 to 300.
// The door covers x 40 to 740 and y 120 to 350, so it overlaps the lamp. The hole lies inside the
// walk range, and the arrow is turned by 180 degrees. The tests choose their points by these
// areas.
constexpr const char* kRoom = R"svg(
<g id="mcRoom" data-kind="room">
  <rect width="800" height="600" fill="#446"/>
  <g data-name="mcLamp" data-kind="carried" transform="translate(100 200) scale(2)">
    <g data-name="ground"><ellipse cy="60" rx="90" ry="9" fill="#000"/></g>
    <g data-label="Normal"><rect x="-30" y="-50" width="60" height="100" fill="#fd6"/></g>
    <g data-label="Off"><rect x="-30" y="-50" width="60" height="100" fill="#333"/></g>
  </g>
  <use data-name="mcArrow" href="#mcWay" transform="translate(700 400) rotate(180)"/>
  <g data-kind="plan" opacity="0">
    <path data-name="mcWalkRange" d="M0,400 L800,400 L800,600 L0,600Z"/>
    <circle data-name="mcGuiaStart" cx="300" cy="500" r="4"/>
    <circle data-name="mcArrow.mcTarget" cx="660" cy="420" r="4"/>
    <rect data-name="mcLamp.mcBase" x="60" y="280" width="80" height="20"/>
    <rect data-name="mcAuxHole" x="400" y="420" width="40" height="40"/>
    <rect data-name="mcDoor" data-press="mcArrow" x="40" y="120" width="700" height="230"/>
  </g>
</g>
<g id="mcWay" data-kind="button"><circle r="20" fill="#fd6"/></g>)svg";

}  // namespace

// Checks that what the plan draws in room coordinates ends up there on the stage, even when it
// becomes a child of a moved, scaled or turned clip.
TEST_F(ClipFilesTest, RoomReadsAsLayout) {
    ASSERT_EQ(Read(kRoom), Faults());
    Clip& room = Make("mcRoom");
    // The states of the lamp belong to the lamp, so they add no frames to the room.
    EXPECT_EQ(room.Frames(), 1);

    // Parts of a plan lie where the room says, whatever their clip's own place.
    Clip* target = room.Find("mcArrow.mcTarget");
    // The arrow stands at (700, 400) turned by 180 degrees, so the target's place within it has to
    // be (40, -20) to appear at (660, 420).
    EXPECT_NEAR(target->StagePoint().X, 660, 0.01);
    EXPECT_NEAR(target->StagePoint().Y, 420, 0.01);
    Rect guide = room.Child("mcGuiaStart")->StageBounds();
    EXPECT_NEAR(guide.Centre().X, 300, 0.01);
    // The lamp doubles its children, yet its base must still begin at 280. The front below ends at
    // the foot of the picture, 200 + 2 * 50 = 300; the ellipse on the ground reaches 338 and does
    // not count.
    EXPECT_NEAR(room.Find("mcLamp.mcBase")->StageBounds().Y, 280, 0.01);
    // Who stands lower than the foot of the thing is in front of it.
    EXPECT_NEAR(room.Find("mcLamp.mcFront")->StageBounds().Bottom(), 300, 0.01);
    // mcWay still has its circle alone. The target belongs to the arrow of this room, and adding
    // it to the shared class would give it to every user of mcWay.
    EXPECT_EQ(_library->Find("mcWay")->Layers.size(), 1u) << "other rooms keep their arrows";
}

TEST_F(ClipFilesTest, PressesMeetThingsAndFloorButNoScenery) {
    Read(kRoom);
    Clip& room = Make("mcRoom");
    // Moves the pointer, lets one frame pass and names what lies under it. Drawn shapes may have
    // no name, so the search climbs to the nearest named parent; without one the answer is empty.
    auto pressed = [&](Point at) {
        _stage->PointerMove(at);
        _stage->Tick();
        Clip* clip = _stage->UnderPointer();
        while (clip && clip->Name.empty()) clip = clip->Parent();
        return clip ? clip->Name : "";
    };
    EXPECT_EQ(pressed({100, 200}), "mcGraph");
    // This is the centre of mcGuiaStart, yet the floor beneath it answers.
    EXPECT_EQ(pressed({300, 500}), "mcWalkRange") << "guides let presses through";
    EXPECT_EQ(pressed({420, 440}), "mcGraph") << "a spot is pressed though unseen";
    // The door begins at y = 120, so only the background lies here, and the press falls through to
    // the root.
    EXPECT_EQ(pressed({300, 100}), "root");
    EXPECT_EQ(room.Find("mcAuxHole.mcGraph")->Alpha, 0);
}

// A rect with data-press acts as a larger area for another clip: a press on it counts as a press
// on that clip's picture.
TEST_F(ClipFilesTest, DoorsArePressedForTheirArrow) {
    Read(kRoom);
    Clip& room = Make("mcRoom");
    auto isArrowAt = [&](Point at) {
        _stage->PointerMove(at);
        _stage->Tick();
        return _stage->UnderPointer() == room.Find("mcArrow.mcGraph");
    };
    // The arrow's circle has a radius of 20 around (700, 400). This point is far outside it but
    // inside the door.
    EXPECT_TRUE(isArrowAt({300, 200}));
    EXPECT_FALSE(isArrowAt({100, 200})) << "a lamp stands in front of it";
    // The door works for the arrow, so it must stop taking presses when the arrow is hidden.
    room.Child("mcArrow")->Visible = false;
    EXPECT_FALSE(isArrowAt({300, 200}));
}

TEST_F(ClipFilesTest, ThinThingsArePressedAsAWholeInEveryState) {
    ASSERT_EQ(Read(R"svg(
<g id="mcRoom" data-kind="room">
  <g data-name="mcMatch" data-kind="carried" transform="translate(100 200)">
    <g data-label="Normal"><path d="M-10,10 L-8,10 L10,-10 L8,-10Z" fill="#d9b"/></g>
    <g data-label="Lit"><path d="M-20,20 L-18,20 L20,-20 L18,-20Z" fill="#f93"/></g>
  </g>
  <g data-kind="plan"><path data-name="mcWalkRange" d="M0,400 L800,400 L800,600Z"/></g>
</g>)svg"),
              Faults());
    Clip& match = *Make("mcRoom").Child("mcMatch");
    // Labels such as Escenary and Inventory belong to the carried clip itself. The drawn states
    // Normal and Lit belong to the mcGraph inside, which is why Lit is chosen there further down.
    match.GotoAndStop("Escenary");
    auto isPressed = [&](Point at) {
        _stage->PointerMove(at);
        _stage->Tick();
        // The hit may be a shape deep inside the match, so any descendant counts as the match.
        Clip* clip = _stage->UnderPointer();
        while (clip && clip != &match) clip = clip->Parent();
        return clip != nullptr;
    };
    // Relative to the match this is (6, 6), beside the thin diagonal but within its box of 10 each
    // way. The next point, (15, 15), is outside that box.
    EXPECT_TRUE(isPressed({106, 206}));
    EXPECT_FALSE(isPressed({115, 215}));
    // Lit is drawn 20 each way, so the pressed area has to grow with the state and now takes in
    // (15, 15).
    match.Child("mcGraph")->GotoAndStop("Lit");
    EXPECT_TRUE(isPressed({115, 215}));
}

// Makes the lamp by itself at the origin, without the room's scale of 2. In its Inventory state
// the picture of 60 x 100 shrinks to a height of 36, a factor of 0.36, and is centred.
TEST_F(ClipFilesTest, CarriedThingFitsItsBox) {
    Read(kRoom);
    Clip& lamp = Make("mcRoom.mcLamp");
    ASSERT_TRUE(lamp.GotoAndStop("Inventory"));
    Rect picture = lamp.Child("mcGraph")->StageBounds();
    EXPECT_NEAR(picture.Height, 36, 0.01);
    EXPECT_NEAR(picture.Centre().X, 0, 0.01);
    EXPECT_TRUE(lamp.Child("mcGraph")->HasLabel("Off"));
    // At that factor the ellipse, 180 wide, would take up 64.8 and exceed the 40 expected here.
    EXPECT_NEAR(lamp.Width(), 40, 0.01) << "the light on the ground stays behind";
    EXPECT_EQ(lamp.Child("mcTarget"), nullptr);
}

// States are laid end to end: Normal and Shut share frame 1, Opens takes frames 2 to 8 because its
// last key is 7, Open runs from 9 until 12, and Walk holds 13 to 15.
TEST_F(ClipFilesTest, StatesFollowEachOther) {
    ASSERT_EQ(Read(R"svg(
<g id="mcDoor">
  <rect width="9" height="9"/>
  <g data-label="Normal Shut"/>
  <g data-label="Opens" data-marks="2 sound creak">
    <rect data-name="mcWing" width="10" height="10" transform="translate(100 0)"
          data-keys="5 even translate(40 0); 7 jump rotate(720)"/>
  </g>
  <g data-label="Open" data-until="12"><circle r="5" data-on="2-3"/></g>
  <g data-label="Walk" data-hold="3" data-marks="walk Front"/>
</g>)svg"),
              Faults());
    const ClipClass& door = *_library->Find("mcDoor");
    EXPECT_EQ(door.Frames, 15);
    std::map<std::string, int> labels = {
        {"Normal", 1}, {"Shut", 1}, {"Opens", 2}, {"Open", 9}, {"Walk", 13}};
    EXPECT_EQ(door.Labels, labels);
    // Numbers in data-marks count from the start of the state, so "2 sound" in Opens falls on
    // frame 3. A mark without a number falls on the last frame of its state, as walk does on 15.
    // The sound leaves the usual finish and stop in place, while walk stands instead of them.
    EXPECT_EQ(Marks("mcDoor"),
              "1 rest; 1 finish; 3 sound creak; 8 finish; 8 stop; 12 finish; 12 stop; "
              "15 walk Front; ");

    Clip& clip = Make("mcDoor");
    EXPECT_EQ(clip.Child("mcWing"), nullptr);
    // Frame 4 is the third of Opens, half way from its first to key 5. Keys add to the drawn
    // place: 100 + 40 / 2 = 120.
    clip.GotoAndStop(4);
    EXPECT_NEAR(clip.Child("mcWing")->X, 120, 0.01) << "half way, from where it is drawn";
    // The seventh frame of Opens, where the last key applies. The angle must stay 720 and not be
    // reduced to 0.
    clip.GotoAndStop(8);
    EXPECT_NEAR(clip.Child("mcWing")->Rotation, 720, 0.01) << "whole turns count";
    // The first frame of Open shows the unlabelled rect alone, since the circle is on from the
    // second frame of the state, which is frame 10.
    clip.GotoAndStop(9);
    EXPECT_EQ(clip.Children().size(), 1u);
    clip.GotoAndStop(10);
    EXPECT_EQ(clip.Children().size(), 2u);
}

TEST_F(ClipFilesTest, ReadsShapesAsSvgDoes) {
    // Each box is x, y, width and height worked out by hand. The first path visits (10,10),
    // (30,10), (30,5) and (20,0), which gives {10, 0, 20, 10}. In "1110,20" the two arc flags
    // stand without separators before the end point (10, 20). The curve with Q peaks at half its
    // control point's height, y = 10, and T mirrors it to -10. The turned ellipse has its centre
    // at (10, -10).
    struct {
        const char* Shape;
        Rect Box;
    } cases[] = {
        {R"svg(<path d="M10,10 h20 v-5 l-10-5z"/>)svg", {10, 0, 20, 10}},
        {R"svg(<path d="M0,0 A10,10 0 0 1 20,0"/>)svg", {0, -10, 20, 10}},
        {R"svg(<path d="M0,0 A10,10 0 0 0 20,0"/>)svg", {0, 0, 20, 10}},
        {R"svg(<path d="M10,0 A10,10 0 1110,20"/>)svg", {10, 0, 10, 20}},
        {R"svg(<path d="M0,0 Q10,20 20,0 T40,0"/>)svg", {0, -10, 40, 20}},
        {R"svg(<polygon points="1,2 5,2 5,9"/>)svg", {1, 2, 4, 7}},
        {R"svg(<g transform="translate(10 0) scale(2)"><circle cx="1" r="1" style="fill:#f00"/></g>)svg",
         {10, -2, 4, 4}},
        {R"svg(<ellipse rx="4" ry="2" transform="rotate(90 10 0)"/>)svg", {8, -14, 4, 8}},
    };
    for (const auto& each : cases) {
        ASSERT_EQ(Read("<g id=\"mcShape\">" + std::string(each.Shape) + "</g>"), Faults());
        // The clip lies at the origin of the stage, so its stage bounds can be compared with the
        // coordinates of the shape.
        Rect box = Make("mcShape").StageBounds();
        EXPECT_NEAR(box.X, each.Box.X, 0.1) << each.Shape;
        EXPECT_NEAR(box.Y, each.Box.Y, 0.1) << each.Shape;
        EXPECT_NEAR(box.Width, each.Box.Width, 0.1) << each.Shape;
        EXPECT_NEAR(box.Height, each.Box.Height, 0.1) << each.Shape;
    }
}

// Builds a figure from separate body parts and checks where its joints carry them in standing,
// reaching and sitting poses.
TEST_F(ClipFilesTest, FigureTurnsItsJoints) {
    // A body of 10 wide bars: legs of 30 + 30, the ankle 9 above the ground.
    std::string parts;
    // Every part is a 1 x 1 square, so places come from data-joints and the poses rather than from
    // the drawings. The two faces give the head its labels.
    for (const char* part :
         {"head-front", "face-front-Normal", "face-front-Alegre", "torso-front", "upper-arm-left",
          "upper-arm-right", "lower-arm", "hand", "upper-leg", "lower-leg", "foot-front", "shadow"})
        parts += "<g id=\"doll-" + std::string(part) + "\"><rect width=\"1\" height=\"1\"/></g>\n";
    ASSERT_EQ(Read(R"svg(
<g id="mcDoll" data-kind="figure" data-body="doll"
   data-joints="neck 50 shoulder 20 40 elbow 20 wrist 20 leg 10 knee 30 ankle 30">
  <g data-label="Stand" data-poses="stand-front"/>
  <g data-label="Takes" data-poses="stand-front 4 reach-front 2 ." data-marks="finish">
    <g data-joint="hand-right" data-on="5"><rect width="4" height="4" transform="translate(0 100)"/></g>
  </g>
  <g data-label="Sits" data-poses="sit-front"/>
  <g data-name="mcGlove" data-joint="hand-left" data-on="1 9"><rect width="4" height="4"/></g>
</g>)svg" + parts),
              Faults());
    // Stand is frame 1. Takes begins with stand-front, reaches 4 frames later and holds for 2
    // more, so its 7 frames are 2 to 8 and finish falls on 8. Sits is frame 9, the second frame on
    // which the glove is worn.
    EXPECT_EQ(Marks("mcDoll"), "1 stop; 8 finish; ");

    Clip& doll = Make("mcDoll");
    double standing = doll.Child("mcCabeza")->Y;
    EXPECT_NEAR(standing, -(9 + 60 + 50), 0.01);
    EXPECT_TRUE(doll.Child("mcCabeza")->HasLabel("Alegre"));
    // None of these parts is drawn in the SVG, so the figure has to supply them itself.
    for (const char* part : {"mcGraph", "mcBlock", "mcBase", "mcDrag", "mcFront", "mcTarget"})
        EXPECT_NE(doll.Child(part), nullptr) << part;

    EXPECT_NE(doll.Child("mcGlove"), nullptr);
    doll.GotoAndStop("Takes");
    EXPECT_EQ(doll.Child("mcGlove"), nullptr) << "worn on some frames only";

    doll.GotoAndStop("Sits");
    // The upper leg at 60 degrees reaches down 30 * cos 60 = 15 instead of 30, and the knee's -60
    // sets the lower leg upright again. The hip, and the head with it, sink by 15.
    EXPECT_NEAR(doll.Child("mcCabeza")->Y, standing + 15, 0.01) << "the feet stay on the ground";
    // The arm points to the right: what hangs below the hand lies out there.
    doll.GotoAndStop(6);
    // Frame 6 is the fifth of Takes, where the arm is level. The shoulder is 20 out, each half of
    // the arm adds 20, and the held square ends 104 beyond the hand.
    EXPECT_NEAR(doll.StageBounds().Right(), 20 + 20 + 20 + 104, 0.01);
    doll.GotoAndStop(7);
    EXPECT_LT(doll.StageBounds().Right(), 100) << "held on one frame only";
}

// Takes poses from drawings instead of the pose table. The place of each drawing on its sheet,
// such as (500, 500), must not move the figure.
TEST_F(ClipFilesTest, DrawnPosesTurnIntoEachOther) {
    ASSERT_EQ(Read(R"svg(
<g id="mcImp" data-kind="figure" data-facing="left">
  <g data-label="Waves" data-poses="down up" data-hold="3"/>
</g>
<g id="mcImpInCage" data-kind="figure">
  <g data-poses="down 4 up 4 down"/>
</g>
<g data-kind="poses">
  <g data-name="down" transform="translate(500 500)">
    <g data-name="arm" transform="translate(0 -50) rotate(-170)"><rect width="2" height="40" x="-1"/></g>
    <g data-name="head" transform="translate(0 -60)"><use href="#imp-Normal"/></g>
  </g>
  <g data-name="up" transform="translate(700 500)">
    <g data-name="arm" transform="translate(0 -50) rotate(170)"><rect width="2" height="40" x="-1"/></g>
    <g data-name="head" transform="translate(10 -60)"><use href="#imp-Alegre"/></g>
  </g>
</g>
<g id="imp-Normal"><circle r="2"/></g>
<g id="imp-Alegre"><circle r="2"/></g>)svg"),
              Faults());
    EXPECT_EQ(Marks("mcImp"), "1 stop; ");
    EXPECT_EQ(Marks("mcImpInCage"), "") << "without a label it never stands still";

    Clip& imp = Make("mcImp");
    // With 3 frames for two poses, frame 2 is the middle of the change.
    imp.GotoAndStop(2);
    // Half way between the angles as they are written, not the short way round.
    EXPECT_NEAR(imp.Child("")->StageBounds().Bottom(), -10, 0.01);
    // The head moves from x = 0 to 10, so it is at 5 here, and facing left turns that into -5.
    EXPECT_NEAR(imp.Child("mcCabeza")->X, -5, 0.01) << "drawn facing right, shown facing left";
    EXPECT_TRUE(imp.Child("mcCabeza")->HasLabel("Alegre"));
}

TEST_F(ClipFilesTest, MouthsMoveWhileTheHeadSpeaks) {
    ASSERT_EQ(Read(R"svg(
<g id="mcImp" data-kind="figure"><g data-poses="up"/></g>
<g data-kind="poses">
  <g data-name="up"><g data-name="head"><use href="#imp-Normal"/></g></g>
</g>
<g id="imp-Normal"><circle r="2"/></g>
<g id="imp-mouth"><circle r="1"/></g>)svg"),
              Faults());
    // The face group has an imp-mouth beside imp-Normal, so the head gets a mouth as its last
    // child. That child has art on the frames where the mouth is open.
    Clip& head = *Make("mcImp").Child("mcCabeza");
    auto framesOpen = [&](bool speaks) {
        int open = 0;
        for (int i = 0; i < 50; i++) {
            // Speech is renewed before every frame. Once the calls end, the last check expects no
            // open mouth in the next 50 frames.
            if (speaks) head.Speak();
            _stage->Tick();
            if (head.Children().back()->Art()) open++;
        }
        return open;
    };
    EXPECT_EQ(framesOpen(false), 0);
    // About half of the 50 frames should show an open mouth; 15 to 35 are accepted, so no exact
    // rhythm is fixed.
    EXPECT_NEAR(framesOpen(true), 25, 10);
    EXPECT_EQ(framesOpen(false), 0);
}

TEST_F(ClipFilesTest, EveryMistakeIsToldWithItsLine) {
    struct {
        const char* Content;
        const char* Fault;
    } cases[] = {
        {"<g id=\"mcA\">\n<blink/></g>", "a.svg:3: <blink> is not used in clip files"},
        {"<g id=\"mcA\"><path d=\"M0,0\" data-nam=\"b\"/></g>",
         "a.svg:2: <path> has no \"data-nam\""},
        {"<g id=\"mcA\"><path d=\"M0,0\" d=\"M1,1\"/></g>", "a.svg:2: <path> has a second \"d\""},
        {"<g id=\"mcA\"><path d=\"M0,0 L5\"/></g>", "a.svg:2: d cannot be read"},
        {"<g id=\"mcA\"><rect width=\"wide\"/></g>", "a.svg:2: width=\"wide\" is no number"},
        {"<g id=\"mcA\"><rect fill=\"url(#no)\"/></g>", "a.svg:2: \"a.svg#no\" is no colour"},
        {"<g id=\"mcA\"><use href=\"#no\"/></g>", "a.svg:2: nothing is called \"#no\""},
        {"<g id=\"mcA\">\n<use href=\"#mcA\"/></g>", "a.svg:3: \"mcA\" holds itself"},
        {"<g id=\"mcA\"/>\n<g id=\"mcA\"/>", "a.svg:3: a second id \"mcA\""},
        {"<g id=\"mcA\" data-kind=\"thin\"/>", "a.svg:2: there is no kind \"thin\""},
        {"<g id=\"mcA\"><g data-name=\"mcB\"/>\n<g data-name=\"mcB\"/></g>",
         "a.svg:3: a second \"mcB\" on the same frame"},
        {"<g id=\"mcA\"><g data-label=\"B\"/>\n<g data-label=\"B\"/></g>",
         "a.svg:3: a second label \"B\""},
        {"<g id=\"mcA\"><g data-label=\"B\" data-hold=\"4\" data-marks=\"5 finish\"/></g>",
         "a.svg:2: data-marks: \"5 finish\" is no mark within 4 frames"},
        {"<g id=\"mcA\"><g data-label=\"B\" data-marks=\"finnish\"/></g>",
         "a.svg:2: data-marks: \"finnish\" is no mark within 1 frames"},
        {"<g id=\"mcA\"><g data-label=\"B\" data-hold=\"9\"/>\n<g data-label=\"C\" "
         "data-until=\"9\"/></g>",
         "a.svg:3: data-until=\"9\" is too short: the state begins on frame 10 and moves for 1"},
        {"<g id=\"mcA\"><g data-name=\"mcB\" transform=\"rotate(30) scale(2 1) rotate(30)\"/></g>",
         "a.svg:2: what can be moved or named must not be skewed"},
        {"<g id=\"mcA\"><g data-kind=\"plan\"><circle data-name=\"mcB.mcTarget\"/></g></g>",
         "a.svg:2: there is no clip \"mcB\""},
        {"<g id=\"mcA\"><g data-kind=\"plan\">\n<rect data-name=\"mcB\" "
         "data-press=\"mcC\"/></g></g>",
         "a.svg:3: there is no clip \"mcC\""},
        {"<g id=\"mcA\" data-kind=\"room\"/>", "a.svg:2: this room has no mcWalkRange"},
        {"<g id=\"mcA\"><g data-label=\"B\" data-poses=\"dance\"/></g>",
         "a.svg:2: there is no pose \"dance\""},
    };
    // The whole list is compared, so one mistake must give exactly one fault and no others in its
    // wake.
    for (const auto& each : cases) EXPECT_EQ(Read(each.Content), Faults{each.Fault});
    // The group is still open when the closing svg tag comes. Only the number of faults is
    // checked, not their wording.
    EXPECT_EQ(Read("<g id=\"mcA\">").size(), 1u) << "a file that is cut off";

    Write("poses.txt", "stand-front aL 10\nstand-back aLL 10\n");
    EXPECT_EQ(Read(""), Faults{"poses.txt:2: \"stand-back\" cannot be read"});
}
