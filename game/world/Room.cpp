/*
 * Turns the words of a room's script into records of the engine. A Room finds its scene, adds the
 * items that every room has, and then hands out Things and Flows that point to engine items and to
 * the room's text table. Flows hang on items as friends: OnNewGame takes SCENE_START, Named the
 * room's DELAY_CUARTO_ item, both added by the constructor.
 */
#include "game/world/Room.h"

#include "engine/core/Engine.h"
#include "engine/text/objBlockAdmin.h"
#include "engine/world/Registry.h"
#include "engine/world/objScene.h"
#include "engine/world/objSortRule.h"

namespace {

// "PREVIO_RYUK" becomes "CuartoPrevioRyuk".
std::string RoleSuffix(const std::string& room) { return ToCamelCase("CUARTO_" + room); }

// Begins at 1, because text 0 has already been given to AddItem as the caption.
void Translate(objItem& item, const TextRow& row) {
    for (size_t i = 1; i < row.Texts.size(); i++) item.AddMessage(row.Texts[i]);
}

}  // namespace

Flow Thing::OnClick() { return {Record, "MOUSE", Texts}; }

// Its first steps wait for START_INV instead of the START that a new Flow begins with.
Flow Thing::OnBox() { return Flow(Record, "INVENTORY", Texts).After(START_INV); }

Flow Thing::OnUse(const std::string& item) { return {Record, item, Texts}; }

Thing& Thing::IgnoresPointer() {
    Record->RemoveMouseEvents();
    return *this;
}

Thing& Thing::Costume(const std::string& path, const std::string& condition) {
    Record->AddDisfraz(path, condition);
    return *this;
}

Room::Room(const std::string& name, TextTable& texts)
    : Name(name), Scene(FindScene("CUARTO_" + name)), Texts(texts) {
    // AddItem is given no scene, so the room becomes the current one first. Declare a room's
    // things before the next Room is made.
    engine->curScene = Scene;
    AddItem({}, "SCENE_START", 'S');
    AddItem({}, "DELAY_CUARTO_" + name, 'D');
    AddItem({}, "Inventory" + RoleSuffix(name), 'I');
    AddItem({}, "Mouse" + RoleSuffix(name), 'M');
    objItem* floor = AddItem("mcWalkRange", "Terreno" + RoleSuffix(name), 'T');
    floor->AddFriend("MOUSE")->AddTask("CAMINAR", "WALK", "MOUSE", "", START);
}

Flow Room::OnNewGame() { return {Scene->FindItem("SCENE_START"), "SCENE_START", &Texts}; }

Flow Room::Named(const std::string& name) {
    return {Scene->FindItem("DELAY_CUARTO_" + Name), name, &Texts};
}

Thing Room::Character(const std::string& name, const std::string& clip) {
    return {AddItem(clip, name, 'W'), &Texts};
}

Thing Room::Item(const std::string& name, const std::string& clip) {
    // Find leaves no note when there is no row: the item simply has an empty caption.
    const TextRow* caption = Texts.Find(name, "", "caption");
    objItem* item = AddItem(clip, name, 'W', caption ? caption->Texts[0] : "");
    if (caption) Translate(*item, *caption);
    return {item, &Texts};
}

void Room::Hide(std::initializer_list<const char*> clips) {
    for (const char* name : clips)
        if (stage::Clip* clip = Scene->GetSceneClip(name)) clip->Visible = false;
}

void Room::SortRule(std::initializer_list<const char*> items) {
    // The foremost item names the rule, so the list needs at least one.
    objSortRule* rule = Scene->AddSortRule("RULE_" + std::string(*items.begin()));
    for (const char* item : items) rule->AddItem(item);
}

objBlock* Room::Line(const std::string& name, const std::string& speaker, const std::string& next,
                     const std::string& startFace, const std::string& endFace) {
    // Take records an absent row as missing and gives an empty one, so the line is built all the
    // same.
    const TextRow& row = Texts.Take(speaker, "", name);
    objBlock* line = engine->DialogManager->AddBlock(name, speaker, next, "B", startFace, endFace);
    line->Message = row.Texts[0];
    for (size_t i = 1; i < row.Texts.size(); i++) line->AddMessage(row.Texts[i]);
    line->FinishDialog = next.empty();
    return line;
}
