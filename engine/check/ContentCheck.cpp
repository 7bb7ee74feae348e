/*
 * Goes through the tables of the loaded game and collects a line of text for each reference that
 * has no target. CheckContent runs over rooms, items with their flows and tasks, clip marks,
 * characters and conversations, and all of them write into one Report. Faults of a single task
 * come from CheckTask, which tells them through a callback that puts the task's place in front.
 * The engine must be loaded before, as the facts are gathered when the Report is built.
 */
#include "engine/check/ContentCheck.h"

#include <algorithm>

#include "engine/check/Facts.h"
#include "engine/check/TaskCheck.h"
#include "engine/core/ClipData.h"
#include "engine/core/Engine.h"
#include "engine/core/Languages.h"
#include "engine/items/objItem.h"
#include "engine/tasks/objFriend.h"
#include "engine/tasks/objTask.h"
#include "engine/text/objBlockAdmin.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"
#include "stage/Stage.h"

namespace {

struct Report {
    std::vector<std::string> Faults;
    std::set<std::string> Facts = FactsEverSet();

    void Add(const std::string& place, const std::string& fault) {
        std::string line = place + ": " + fault;
        // The same fault can turn up by several ways, for instance once for each room, and is kept
        // once, in the order found.
        if (std::ranges::find(Faults, line) == Faults.end()) Faults.push_back(line);
    }

    // Conditions outside of decisions ask for facts only: "HAVE@BOX_OPEN;DOOR_OPEN".
    void AddConditionFaults(const std::string& place, const std::string& condition) {
        // "HAVE@BOX_OPEN" gives the test HAVE and the fact BOX_OPEN, while "DOOR_OPEN" alone
        // counts as HAVE. An empty term passes without a fault, so a blank condition is fine.
        for (const std::string& term : Split(condition, ';')) {
            size_t at = term.find('@');
            std::string test = at == term.npos ? "HAVE" : term.substr(0, at);
            std::string fact = at == term.npos ? term : term.substr(at + 1);
            if (test != "HAVE" && test != "DONTHAVE")
                Add(place, "there is no condition " + term);
            else if (!term.empty() && !Facts.contains(ToUpper(fact)))
                Add(place, "nothing sets the fact " + fact);
        }
    }
};

// The first language is the measure: a text that is empty there is taken as not used and may be
// empty elsewhere too.
void CheckTexts(Report& report, const std::string& place, const LangText& texts) {
    if (texts.Pick(1).value_or("").empty()) return;
    for (const std::string& name : Split(OfferedLanguages(), ';')) {
        int language = FindLanguage(name)->Index;
        // Languages count from 1 and slots from 0. The count is compared first, so language 3 of a
        // text with two slots is reported without reading past the end.
        bool has = language <= texts.Count() && !texts.Slots[language - 1].value_or("").empty();
        if (!has) report.Add(place, "\"" + *texts.Pick(1) + "\" has no text in " + name);
    }
}

void CheckFlow(Report& report, const objFriend& flow) {
    std::string place = flow.Item->Scene->Name + ", " + flow.Item->ID + ", " + flow.Name;
    CheckTexts(report, place, flow.Messages);
    CheckTexts(report, place, flow.Messages2);
    for (const objTask* task : flow.Tasks) {
        std::string at = place + ", " + task->ID + " (" + task->Kind + " " + task->SubKind + ")";
        // FindTask yields one task for a name. If that is not the task at hand, two tasks share
        // the name and steps that use it cannot tell them apart.
        if (flow.FindTask(task->ID) != task) report.Add(at, "a second task of that name");
        CheckTexts(report, at, task->Messages);
        for (const objMenuItem& option : task->MenuItems) CheckTexts(report, at, option.Messages);
        CheckTask(*task, report.Facts, [&](const std::string& fault) { report.Add(at, fault); });
    }
}

// A part may be there on some of a clip's frames only.
bool HasPart(const stage::ClipClass& whole, const std::string& path) {
    // "mcBody.mcHat" looks for a layer mcBody here and for mcHat in its child. Without a dot the
    // whole path is the layer's name. Several layers may share a name, so the search goes on when
    // one of them lacks the rest.
    size_t dot = path.find('.');
    for (const stage::Layer& layer : whole.Layers) {
        if (layer.Name != path.substr(0, dot)) continue;
        if (dot == path.npos) return true;
        if (layer.Child && HasPart(*layer.Child, path.substr(dot + 1))) return true;
    }
    return false;
}

void CheckCostumes(Report& report, const std::string& place,
                   const std::vector<const stage::Clip*>& copies,
                   const std::vector<objDisfraz>& costumes) {
    for (const objDisfraz& costume : costumes) {
        // FLIP is the one operator here that asks for no fact. The others are put back into the
        // "HAVE@BOX_OPEN" form that AddConditionFaults reads.
        for (const objDisfraz::Condition& term : costume.Conditions)
            if (term.Operator != "FLIP")
                report.AddConditionFaults(place, term.Operator + "@" + term.Argument);
        auto wears = [&](const stage::Clip* clip) {
            return clip->Class() && HasPart(*clip->Class(), costume.MoviePath);
        };
        // One copy that has the part is enough. With no copies there is nothing to compare with,
        // so nothing is reported.
        if (!copies.empty() && std::ranges::none_of(copies, wears))
            report.Add(place, "there is no clip " + costume.MoviePath);
    }
}

// A character can stand in several rooms, each with its own item and clip, so its costumes are
// judged against all of them.
std::vector<const stage::Clip*> CopiesOf(const objMovieCharacter& who) {
    std::vector<const stage::Clip*> copies;
    for (const objScene* scene : engine->Scenes)
        if (const objItem* item = scene->GetItemByMovieName(who.MovieName))
            copies.push_back(item->mc);
    return copies;
}

void CheckItem(Report& report, const objItem& item) {
    std::string place = item.Scene->Name + ", " + item.ID;
    CheckTexts(report, place, item.Messages);
    // Only type W is reported for lacking a clip; other types may go without one, and their
    // costumes are then left out.
    if (item.Tipo == 'W' && !item.mc) report.Add(place, "its clip is missing");
    if (item.mc) CheckCostumes(report, place, {item.mc}, item.Disfraces);
    for (const objFriend* flow : item.Friends) CheckFlow(report, *flow);
}

void CheckRoom(Report& report, const objScene& scene) {
    const std::string& sound = scene.AmbientalSound;
    if (!sound.empty() && !engine->Stage->Sounds.Has(sound))
        report.Add(scene.Name, "there is no sound " + sound);
    // The sound is checked before this, as a room without a clip can still name one.
    if (!scene.Movie) return;
    // Looks at the room's direct children only. One that has an mcBase but belongs to no item is
    // reported.
    for (const stage::Clip* clip : scene.Movie->Children())
        if (clip->Child("mcBase") && !clip->Data->OwnerItem)
            report.Add(scene.Name, "people walk through " + clip->Name +
                                       ", which has an mcBase but is not declared in the script");
}

// What clips play on their own frames.
void CheckMarks(Report& report) {
    // Goes over the clip classes and not over the clips on stage, so marks in clips that are not
    // shown now are covered as well.
    for (const auto& [name, drawn] : engine->Stage->Classes.Classes())
        for (const stage::Marker& mark : drawn->Markers)
            if (mark.Word == "sound" && !engine->Stage->Sounds.Has(mark.Argument))
                report.Add(drawn->Source, "there is no sound " + mark.Argument);
}

void CheckConversation(Report& report, const objBlock& block) {
    std::string place = "conversation " + block.Name;
    auto leadsTo = [&](const std::string& name) {
        // An empty name means that no block follows and is no fault.
        bool isKnown = name.empty() || engine->DialogManager->FindBlock(name);
        if (!isKnown) report.Add(place, "there is no block " + name);
    };
    leadsTo(block.NextBlock.value_or(""));
    leadsTo(block.NextConditionBlock);
    leadsTo(block.EntryBlock);
    report.AddConditionFaults(place, block.EntryCondition);
    for (const objOption& option : block.Options) {
        leadsTo(option.NextBlock);
        leadsTo(option.NextConditionBlock);
        report.AddConditionFaults(place, option.ShowCondition);
        CheckTexts(report, place, option.Messages);
    }
}

}  // namespace

std::vector<std::string> CheckContent() {
    Report report;
    // Clips are looked up from the room in which a task runs.
    objScene* shown = engine->curScene;
    for (const objScene* scene : engine->Scenes) CheckRoom(report, *scene);
    for (const objItem* item : engine->Items) CheckItem(report, *item);
    CheckMarks(report);
    for (const objMovieCharacter* who : engine->MovieCharacters) {
        CheckCostumes(report, who->MovieName, CopiesOf(*who), who->Disfraces);
        if (who->StartScene.empty())
            report.Add(who->MovieName, "InitCharacters puts it in no room, so nobody sees it");
    }
    for (const objBlock* block : engine->DialogManager->Blocks) CheckConversation(report, *block);
    // The task checks set the current scene to one room after another while they look up clips.
    // Without this line the game would go on in whichever room was checked last.
    engine->curScene = shown;
    return report.Faults;
}
