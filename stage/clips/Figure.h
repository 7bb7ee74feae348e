#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "stage/clips/BodyLayers.h"
#include "stage/clips/ClipReader.h"

namespace stage {

// The body of one clip class: finds its poses and makes its heads.
class Figure {
public:
    Figure(ClipReader& reader, const ClipClass& owner, const SvgNode& element, const Look& look);

    // Drawn poses first, then those of the table. An unknown name is a fault of the element.
    std::optional<Posture> Find(const std::string& pose, const SvgNode& asker);
    const ClipClass* Head(const Posture& posture);
    const ClipClass* Shadow();
    // Clips that hang on joints other than the head.
    std::vector<Worn> Clothes();

private:
    void ReadLengths();
    std::shared_ptr<const Drawing> Part(const std::string& name);
    SvgNode PartNode(const std::string& name) const;
    std::optional<Posture> Drawn(const std::string& pose);
    std::shared_ptr<Joint> ReadJoint(const SvgNode& group, const Look& around, Posture& posture);
    bool TakeHead(const SvgNode& group, Posture& posture);
    // The last words of all drawings whose names begin in one of these ways.
    std::vector<std::string> Faces(const std::vector<std::string>& starts) const;
    void Add(Drawing& art, const SvgNode& part);
    std::shared_ptr<const Drawing> HeadArt(const Posture& posture, const std::string& face);
    void AddMoving(ClipClass& head, const Posture& posture, const std::string& part,
                   const std::vector<std::string>& faces, const std::vector<int>& times);
    void AddHeadClips(ClipClass& head, const std::string& view);

    ClipReader& _reader;
    const ClipClass& _owner;
    SvgNode _element;
    Look _look;
    // The first part of the names of this figure's drawings, and the file that holds them.
    std::string _body;
    const SvgFile* _drawnIn;
    BodyLengths _lengths;
    std::map<std::string, Posture> _found;
    std::map<std::string, const ClipClass*> _heads;
    const ClipClass* _shadow = nullptr;
};

}  // namespace stage
