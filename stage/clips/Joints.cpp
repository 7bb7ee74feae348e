/*
 * Mixes two bodies joint by joint, and lays a body out flat as drawings with matrices. Drawing and
 * searching both walk the tree from the root, handing down the matrix of the joint around and the
 * last "-left" or "-right" met on the way. Mixing makes new joints instead of changing the old
 * ones, so poses that share limbs are not disturbed.
 */
#include "stage/clips/Joints.h"

namespace stage {
namespace {

// The limb of the same name in another pose; of several, the one with the same number.
const Joint* Counterpart(const Joint& other, const Joint& joint, const Joint& limb) {
    // Counts the limbs of that name before this one, then skips as many in the other pose: the
    // second "foot" meets the second "foot". Null when the other pose has fewer.
    int number = 0;
    for (const JointPiece& piece : joint.Pieces) {
        if (piece.Limb.get() == &limb) break;
        if (piece.Limb && piece.Limb->Name == limb.Name) number++;
    }
    for (const JointPiece& piece : other.Pieces)
        if (piece.Limb && piece.Limb->Name == limb.Name && number-- == 0) return piece.Limb.get();
    return nullptr;
}

std::string SideOf(const std::string& name, const std::string& before) {
    for (const char* side : {"-left", "-right"})
        if (name.ends_with(side)) return side;
    return before;
}

bool IsCalled(const Joint& joint, const std::string& side, const std::string& name) {
    return joint.Name == name || joint.Name + side == name;
}

struct BodyDrawer {
    BodyArt& Art;
    const std::vector<Held>& Things;
    bool WithHead;
    bool WithShadow;

    void Draw(const Joint& joint, const Matrix& around, const std::string& outerSide) {
        Matrix at = joint.Turn.Matrix().Then(around);
        if (joint.Name == "head" && !WithHead) {
            // Once Art.Head is set, Add puts parts above the head, so it has to be set before the
            // things held by the head are added. With the head drawn in, it stays empty and the
            // parts go to BelowHead.
            Art.Head = at;
            for (const Held& held : Things)
                if (held.Joint == "head") Add(held.Art, at);
            return;
        }
        if (joint.Name == "shadow" && !WithShadow) {
            Art.Shadow = at;
            return;
        }
        std::string side = SideOf(joint.Name, outerSide);
        for (const Held& held : Things)
            if (IsCalled(joint, side, held.Joint)) Add(held.Art, at);
        for (const JointPiece& piece : joint.Pieces) {
            if (piece.Limb)
                Draw(*piece.Limb, at, side);
            else
                Add(piece.Art, at);
        }
    }

    void Add(DrawingPart part, const Matrix& at) {
        part.At = part.At.Then(at);
        (Art.Head ? Art.AboveHead : Art.BelowHead)->Parts.push_back(std::move(part));
    }
};

void FindJoints(const Joint& joint, const Matrix& around, const std::string& outerSide,
                const std::string& name, std::vector<Matrix>& found) {
    Matrix at = joint.Turn.Matrix().Then(around);
    std::string side = SideOf(joint.Name, outerSide);
    if (IsCalled(joint, side, name)) found.push_back(at);
    for (const JointPiece& piece : joint.Pieces)
        if (piece.Limb) FindJoints(*piece.Limb, at, side, name, found);
}

}  // namespace

Joint Blend(const Joint& from, const Joint& to, double share) {
    // The nearer pose gives the name, the pieces and their order; a limb without a counterpart
    // stays as it is there. At a share of 0.5 the second pose takes over.
    bool isFirst = share < 0.5;
    const Joint& nearer = isFirst ? from : to;
    const Joint& other = isFirst ? to : from;
    Joint blended = {nearer.Name, Blend(from.Turn, to.Turn, share), nearer.Pieces};
    for (JointPiece& piece : blended.Pieces) {
        if (!piece.Limb) continue;
        const Joint* match = Counterpart(other, nearer, *piece.Limb);
        if (!match) continue;
        // Back in the order of from and to, since the share counts from the first.
        const Joint& first = isFirst ? *piece.Limb : *match;
        const Joint& second = isFirst ? *match : *piece.Limb;
        piece.Limb = std::make_shared<const Joint>(Blend(first, second, share));
    }
    return blended;
}

Posture Blend(const Posture& from, const Posture& to, double share) {
    Posture posture = share < 0.5 ? from : to;
    // An empty view goes with any other. Between different views, and at a share of 0 or 1, the
    // nearer posture is used unchanged.
    bool turns = from.View == to.View || from.View.empty() || to.View.empty();
    if (turns && from.Body != to.Body && share > 0 && share < 1)
        posture.Body = std::make_shared<const Joint>(Blend(*from.Body, *to.Body, share));
    return posture;
}

BodyArt Draw(const Joint& body, const Matrix& at, const std::vector<Held>& held, bool withHead,
             bool withShadow) {
    BodyArt art;
    BodyDrawer{art, held, withHead, withShadow}.Draw(body, at, "");
    return art;
}

std::vector<Matrix> FindJoints(const Joint& body, const Matrix& at, const std::string& name) {
    std::vector<Matrix> found;
    FindJoints(body, at, "", name, found);
    return found;
}

}  // namespace stage
