/*
 * Checks clip files from the command line and draws clips into PNG pictures. main sorts the
 * arguments into a Request, reads the folder into a Library and prints the faults, then either
 * counts them or hands over to DrawClip or DrawSheet. Both set clips to a frame, put them under
 * the stage's root and paint them so that the longer side gets Size pixels. When one of the two
 * returns false, the reason is already on std::cerr.
 */
#include <algorithm>
#include <cmath>
#include <iostream>
#include <map>
#include <string>
#include <vector>

#include "stage/Painter.h"
#include "stage/Stage.h"
#include "stage/clips/ClipFiles.h"
#include "stage/clips/StandardParts.h"

// For whoever draws: shows clips as the game will, and finds the mistakes in their files.
namespace {

using namespace stage;

constexpr const char* kUsage =
    "clips check                                all mistakes in the clip files\n"
    "clips draw CLASS [LABEL or FRAME] FILE.png one clip\n"
    "clips sheet CLASS [LABEL] FILE.png         all labels of a clip, or all frames of one\n"
    "\n"
    "--size N   longer side of the picture in pixels\n"
    "--plan     shows floor, zones and guides\n"
    "--files F  the folder with the clip files\n";

struct Request {
    // What is left without the options: the command, the class, perhaps a label or frame, and last
    // the file.
    std::vector<std::string> Words;
    std::string Folder = ASSETS "/clips";
    double Size = 800;
    bool WithPlan = false;
};

bool Read(int count, char** values, Request& request) {
    for (int i = 1; i < count; i++) {
        std::string word = values[i];
        if (word == "--plan") {
            request.WithPlan = true;
        } else if (word == "--size" && i + 1 < count) {
            // An option at the end without its value falls through to the branch that refuses
            // unknown options. Text that is no number becomes 0 and fails the range check below.
            request.Size = std::atof(values[++i]);
        } else if (word == "--files" && i + 1 < count) {
            request.Folder = values[++i];
        } else if (word.starts_with("--")) {
            return false;
        } else {
            request.Words.push_back(word);
        }
    }
    return !request.Words.empty() && request.Size >= 1 && request.Size <= 10000;
}

// Lifts the unseen parts above all others.
void ShowPlan(Clip& clip) {
    // A copy, because Move changes the order while the loop runs. The unseen children go to the
    // top one after another, so they keep their order among themselves.
    std::vector<Clip*> children = clip.Children();
    for (Clip* child : children) {
        ShowPlan(*child);
        if (child->Alpha > 0) continue;
        child->Alpha = 0.3;
        clip.Move(child, int(children.size()) - 1);
    }
}

// Rooms are seen whole, everything else as large as it is.
Rect ViewOf(const ClipClass& shown, int frame) {
    if (FindLayer(shown, "mcWalkRange")) return {0, 0, kWidth, kHeight};
    Rect box = PictureBox(shown, frame);
    return {box.X - 4, box.Y - 4, box.Width + 8, box.Height + 8};
}

bool Show(Clip& clip, const std::string& where) {
    // A label is tried before a number, so "5" means frame 5 only if no label has that name. An
    // empty where leaves the clip as it is.
    if (where.empty() || clip.GotoAndStop(where) || clip.GotoAndStop(std::atoi(where.c_str())))
        return true;
    std::cerr << clip.Class()->Name << " has no label or frame \"" << where << "\". It has "
              << clip.Frames() << " frames and the labels";
    for (const auto& [label, frame] : clip.Class()->Labels) std::cerr << " " << label;
    std::cerr << "\n";
    return false;
}

bool Write(const Picture& picture, const std::string& file) {
    if (WritePng(picture, file)) return true;
    std::cerr << file << " cannot be written\n";
    return false;
}

bool DrawClip(Stage& stage, const Request& request) {
    const std::vector<std::string>& words = request.Words;
    Clip* clip = stage.Make(words[1]);
    if (!Show(*clip, words.size() > 3 ? words[2] : "")) return false;
    stage.Root().Add(clip);
    // ShowPlan changes the children that are there now, so the frame has to be chosen first.
    if (request.WithPlan) ShowPlan(*clip);
    Rect view = ViewOf(*clip->Class(), clip->Frame());
    // A view of 400 by 200 at Size 800 gives a scale of 2. The 1.0 keeps an empty view from
    // dividing by zero.
    double scale = request.Size / std::max({view.Width, view.Height, 1.0});
    return Write(Painter().Paint(*clip, view, scale), words.back());
}

// What a sheet shows, with the words below each picture: the labels, or one label's frames as far
// as the task that plays it waits.
std::map<int, std::string> FramesOf(const ClipClass& shown, const std::string& label) {
    std::map<int, std::string> frames;
    // Labels on the same frame share one picture, and their names are strung together.
    if (label.empty())
        for (const auto& [name, frame] : shown.Labels) frames[frame] += name + " ";
    auto start = shown.Labels.find(label);
    int frame = start == shown.Labels.end() ? 1 : start->second;
    auto endsHere = [&](const Marker& mark) {
        return mark.Frame == frame && (mark.Word == "finish" || mark.Word == "walk");
    };
    // Runs only if no labels were collected above, so a clip without labels is shown from frame 1.
    // A frame is entered before its marks are tested: from 5 with "finish" on 8, the sheet gets 5,
    // 6, 7 and 8.
    for (bool ended = !frames.empty(); !ended && frame <= shown.Frames; frame++) {
        frames[frame] = std::to_string(frame);
        ended = std::any_of(shown.Markers.begin(), shown.Markers.end(), endsHere);
    }
    return frames;
}

bool DrawSheet(Stage& stage, const Request& request) {
    const ClipClass& shown = *stage.Classes.Find(request.Words[1]);
    std::string label = request.Words.size() > 3 ? request.Words[2] : "";
    if (!label.empty() && !Show(*stage.Make(shown.Name), label)) return false;
    std::map<int, std::string> names = FramesOf(shown, label);

    Rect box;
    for (const auto& [frame, name] : names) box = box.Joined(ViewOf(shown, frame));
    // Makes the sheet about square, with 20 below each picture for its caption. Ten pictures of
    // 100 by 80 give sqrt(10 * 100 / 100) = 3.16, so 4 columns and 3 rows.
    int columns = int(std::ceil(std::sqrt(names.size() * (box.Height + 20) / box.Width)));
    int rows = (int(names.size()) + columns - 1) / columns;
    Clip& sheet = *stage.MakeEmpty("sheet");
    int place = 0;
    for (const auto& [frame, name] : names) {
        Clip* clip = stage.Make(shown.Name);
        clip->GotoAndStop(frame);
        // Subtracting box.X and box.Y brings the corner of the common box to the corner of the
        // cell, wherever the clip has its origin. With 4 columns, place 5 is the second cell of
        // the second row.
        clip->X = place % columns * box.Width - box.X;
        clip->Y = place / columns * (box.Height + 20) - box.Y;
        if (request.WithPlan) ShowPlan(*clip);
        TextBox text;
        text.Text = name;
        text.Size = 12;
        text.Width = box.Width;
        text.Color = Color::FromRgb(0xfff3dc);
        text.Align = TextAlign::Centre;
        Clip* caption = stage.MakeText("", text);
        caption->X = clip->X + box.X;
        caption->Y = clip->Y + box.Bottom();
        sheet.Add(clip);
        sheet.Add(caption);
        place++;
    }
    Rect view = {0, 0, columns * box.Width, rows * (box.Height + 20)};
    Shape wall;
    wall.Outline = RectPath(view);
    wall.Fill = Paint::Solid(Color::FromRgb(0x5e5878));
    sheet.Draw(wall);
    stage.Root().Add(&sheet);
    double scale = request.Size / std::max(view.Width, view.Height);
    return Write(Painter().Paint(sheet, view, scale), request.Words.back());
}

}  // namespace

int main(int count, char** values) {
    Request request;
    bool understood = Read(count, values, request);
    // Read can fail with no words at all, so Words[0] is touched only after success. The empty
    // command then leads to the usage.
    std::string command = understood ? request.Words[0] : "";
    size_t words = request.Words.size();
    bool isDraw = command == "draw" && (words == 3 || words == 4);
    bool isSheet = command == "sheet" && (words == 3 || words == 4);
    if (!isDraw && !isSheet && (command != "check" || words != 1)) {
        std::cerr << kUsage;
        return 2;
    }

    Library library;
    std::vector<std::string> faults = ReadClipFiles(request.Folder, library);
    for (const std::string& fault : faults) std::cerr << fault << "\n";
    if (command == "check") {
        std::cout << library.Classes().size() << " clips, " << faults.size() << " mistakes\n";
        return faults.empty() ? 0 : 1;
    }
    // DrawSheet dereferences what Find returns without asking, so an unknown name has to end here.
    if (!library.Find(request.Words[1])) {
        std::cerr << "there is no clip \"" << request.Words[1] << "\"\n";
        return 1;
    }
    SoundPlayer sounds("");
    TextStore texts("");
    Stage stage(library, sounds, texts);
    return (isDraw ? DrawClip(stage, request) : DrawSheet(stage, request)) ? 0 : 1;
}
