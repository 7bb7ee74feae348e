#include "engine/check/ContentCheck.h"

#include <algorithm>

#include "engine/check/TaskCheck.h"
#include "engine/core/Actions.h"
#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Registry.h"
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

    void Add(const std::string& place, const std::string& fault) {
        std::string line = place + ": " + fault;
        if (std::ranges::find(Faults, line) == Faults.end()) Faults.push_back(line);
    }
};

// Spanish, English and those that the player may choose besides.
int CountLanguages() {
    const std::string& extra = engine->Game->ExtraLanguages;
    return 2 + (extra.empty() ? 0 : int(Split(extra, ';').size()));
}

void CheckTexts(Report& report, const std::string& place, const LangText& texts) {
    if (texts.Pick(1).value_or("").empty()) return;
    for (int language = 1; language <= CountLanguages(); language++) {
        bool has = language <= texts.Count() && !texts.Slots[language - 1].value_or("").empty();
        if (!has)
            report.Add(place, "\"" + *texts.Pick(1) + "\" has no text in " +
                                  engine->Languages.At(language)->Name);
    }
}

void CheckFlow(Report& report, const objFriend& flow) {
    std::string place = flow.Item->Scene->Name + ", " + flow.Item->ID + ", " + flow.Name;
    CheckTexts(report, place, flow.Messages);
    CheckTexts(report, place, flow.Messages2);
    for (const objTask* task : flow.Tasks) {
        std::string at = place + ", " + task->ID + " (" + task->Kind + " " + task->SubKind + ")";
        CheckTexts(report, at, task->Messages);
        for (const objMenuItem& option : task->MenuItems) CheckTexts(report, at, option.Messages);
        CheckTask(*task, [&](const std::string& fault) { report.Add(at, fault); });
    }
}

void CheckCostumes(Report& report, const std::string& place, const stage::Clip* clip,
                   const std::vector<objDisfraz>& costumes) {
    for (const objDisfraz& costume : costumes) {
        std::string path = costume.MoviePath;
        std::ranges::replace(path, '/', '.');
        if (clip && !clip->Find(path)) report.Add(place, "there is no clip " + costume.MoviePath);
    }
}

void CheckItem(Report& report, const objItem& item) {
    std::string place = item.Scene->Name + ", " + item.ID;
    CheckTexts(report, place, item.Messages);
    CheckCostumes(report, place, item.mc, item.Disfraces);
    for (const objFriend* flow : item.Friends) CheckFlow(report, *flow);
}

void CheckConversation(Report& report, const objBlock& block) {
    std::string place = "conversation " + block.Name;
    auto leadsTo = [&](const std::string& name) {
        bool isKnown = name.empty() || engine->DialogManager->FindBlock(name);
        if (!isKnown) report.Add(place, "there is no block " + name);
    };
    leadsTo(block.NextBlock.value_or(""));
    leadsTo(block.NextConditionBlock);
    leadsTo(block.EntryBlock);
    for (const objOption& option : block.Options) {
        leadsTo(option.NextBlock);
        leadsTo(option.NextConditionBlock);
        CheckTexts(report, place, option.Messages);
    }
}

}  // namespace

std::vector<std::string> CheckContent() {
    Report report;
    // Clips are looked up from the room in which a task runs.
    objScene* shown = engine->curScene;
    for (const objScene* scene : engine->Scenes)
        if (const std::string& sound = scene->AmbientalSound;
            !sound.empty() && !engine->Stage->Sounds.Has(sound))
            report.Add(scene->Name, "there is no sound " + sound);
    for (const objItem* item : engine->Items) CheckItem(report, *item);
    for (const objMovieCharacter* who : engine->MovieCharacters)
        CheckCostumes(report, who->MovieName, who->CurMovie, who->Disfraces);
    for (const objBlock* block : engine->DialogManager->Blocks) CheckConversation(report, *block);
    engine->curScene = shown;
    return report.Faults;
}
