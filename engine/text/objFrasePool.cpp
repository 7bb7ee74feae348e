/*
 * Hands out a pool's phrases in turn, wrapping round at the end. Pools that count wrong uses share
 * one RepeatMonitor, which decides whether they stay silent, speak or pass the turn to another
 * pool.
 */
#include "engine/text/objFrasePool.h"

#include <memory>

#include "engine/core/Engine.h"
#include "engine/text/RepeatMonitor.h"
#include "stage/Stage.h"

void objFrase::AddMessage(const std::string& text) {
    Messages.Add(text);
    Message = *Messages.Pick(engine->LanguageNumber);
}

objFrase& objFrasePool::AddFrase(const std::string& message, const std::string& expression,
                                 const std::string& position) {
    return Frases.emplace_back(objFrase{message, {{message}}, expression, position});
}

void objFrasePool::RandomStart() {
    // An empty pool would give the distribution an upper bound of -1, below its lower one.
    if (Frases.empty()) return;
    std::uniform_int_distribution<int> any(0, int(Frases.size()) - 1);
    Ordinal = any(engine->Stage->Random);
}

const objFrase* objFrasePool::NextFrase() {
    static const objFrase kSilence{"", {}, "", ""};
    RepeatMonitor& monitor = engine->WrongUses->WrongUseTracker;
    bool counts = CountsWrongUses && engine->WrongUses->WrongUseCounterOn;
    // Silence is a phrase with empty text, unlike the null of an empty pool, and doesn't use up a
    // turn.
    if (counts && monitor.AttemptCount < monitor.AttemptThreshold) return &kSilence;
    if (counts && monitor.RepeatCount > monitor.RepeatThreshold) {
        objFrasePool* other = FindFrasePool(AlternatePool);
        // Naming itself as the alternate would recurse without end, so such a pool speaks for
        // itself.
        if (other && other != this) return other->NextFrase();
    }
    if (Frases.empty()) return nullptr;
    const objFrase* next = &Frases[Ordinal];
    Ordinal = (Ordinal + 1) % int(Frases.size());
    // Having spoken, the pool needs a new run of attempts before it speaks again.
    if (CountsWrongUses) monitor.AttemptCount = 0;
    return next;
}

objFrasePool* FindFrasePool(const std::string& name) {
    for (const auto& pool : engine->Frases->FrasePools)
        if (pool->Name == name) return pool.get();
    return nullptr;
}

objFrasePool* GetFrasePool(const std::string& name) {
    if (objFrasePool* pool = FindFrasePool(name)) return pool;
    // Pools are held by pointer, so those already handed out stay valid when the vector grows.
    engine->Frases->FrasePools.push_back(std::make_unique<objFrasePool>());
    engine->Frases->FrasePools.back()->Name = name;
    return engine->Frases->FrasePools.back().get();
}
