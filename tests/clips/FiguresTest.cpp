/*
 * Reads the clip files of the game itself and checks that its figures keep the frames, labels and
 * parts listed here. Assets loads them once for all tests. Each FigureCase holds the expectations
 * for one class, and CheckFigure compares them with the class's markers, labels and layers. The
 * heroes also share some labels, which their test joins to each case, and need a common set of
 * faces.
 */
#include <gtest/gtest.h>

#include <sstream>

#include "stage/clips/ClipFiles.h"
#include "stage/clips/StandardParts.h"

using namespace stage;

namespace {

// Both statics are set on the first call, the library before the reading that fills it. Later
// calls reuse them, and a caller who passes a vector gets a copy of the faults found then.
const Library& Assets(std::vector<std::string>* faults = nullptr) {
    static Library library;
    static std::vector<std::string> found = ReadClipFiles(ASSETS "/clips", library);
    if (faults) *faults = found;
    return library;
}

// The argument has to match exactly, so without one only markers that have none are returned, in
// the order in which the class stores them.
std::vector<int> FramesWith(const ClipClass& figure, const std::string& word,
                            const std::string& argument = "") {
    std::vector<int> frames;
    for (const Marker& mark : figure.Markers)
        if (mark.Word == word && mark.Argument == argument) frames.push_back(mark.Frame);
    return frames;
}

// Splits at any white space, so the empty lists in some cases give no words.
std::vector<std::string> Words(const std::string& text) {
    std::istringstream words(text);
    return {std::istream_iterator<std::string>(words), {}};
}

// The frames and labels that rooms count on.
struct FigureCase {
    const char* Class;
    // The frames that carry the walk marker of each direction. A 0 demands that there is no such
    // marker, though the Walk_ and Stand_ labels must exist all the same.
    int WalkEnds[3];  // Front, Lateral, Back; 0 for none
    // All finish frames of the class, in rising order, which the binary search in CheckFigure
    // relies on.
    std::vector<int> Marks;
    // Labels that are played to an end: each must lead to a finish mark that no other label here
    // reaches first.
    const char* Played;
    // Labels that merely have to exist.
    const char* Still;
    // Layers needed beyond the six that CheckFigure asks of every figure.
    const char* Parts;
};

// The space at the end separates these labels from those of the case that are appended to them.
constexpr const char* kHeroPlayed = "Sienta Sienta2 ";
constexpr const char* kHeroStill = "Sienta3 Dormido AgachaPerfil ";

// Marks may outnumber the played labels: the first hero has 15 marks for 2 shared and 8 own
// labels.
const FigureCase kHeroes[] = {
    {"mcQuennaDorn_955",
     {25, 50, 75},
     {79, 86, 91, 103, 118, 131, 138, 158, 171, 180, 209, 232, 238, 251, 271},
     "Alumbra BajaCama SaltaEncimaCama SerruchaCama TiraFosforo TiraPerfume Muere TiraTermita",
     "AgachaEspalda EstiraManoEspalda EstiraManoPerfil AtacadaDuende DejaAlumbrar DaManzana",
     "mcSombra"},
    {"mcYselde_252",
     {50, 25, 75},
     {86, 91, 103, 115, 184, 190, 213, 243, 274, 286},
     "AprietaControl BajaFichas LanzaSustancia LanzaZanahoria SaltaFichas SubeFichas SaltaGlobo "
     "SaltaGloboFichas",
     "AgachaEspalda EstiraManoPerfil AsustaConejo AsustaConejo2 Vestido",
     "mcSombra"},
    {"mcDusto_184",
     {50, 25, 75},
     {85, 90, 102},
     "",
     "AgachaEspalda EstiraManoEspalda EstiraPerfil EmpinaEspalda",
     "mcSombra mcPanel mcGuiaBendy mcGuiaDusto"},
    {"mcQuorrin_1006",
     {25, 50, 75},
     {85, 90, 102, 123, 129, 134, 151, 168, 197, 246, 313, 344, 349},
     "CaeControl TiraDron CaeElectrocutada Electrocuta2 MeteManoPozo MetePescera RegresaAnguila "
     "SacaAnguila UsaRed",
     "AgachaEspalda EstiraManoPerfil ConControl SeAsusta CaeElectrocutaMano Electrocuta "
     "ElectrocutaMano MetePescera2",
     "mcSombra mcGuiaAtrapaJason mcGuantesQuorrin"},
    {"mcTamblo_853",
     {17, 34, 51},
     {61, 66, 79, 85, 107, 184, 188},
     "Ahoga2 AprietaControl",
     "EstiraManoPerfil EstiraManoPerfil2 Ahoga Polvo",
     "mcSombra mcGuiaAtrapadoJabali"},
    {"movHollis_119",
     {17, 34, 51},
     {60, 63, 68, 80, 93, 130, 167, 197},
     "AprietaControlFantasma PrendeLena SeAsusta",
     "AgachaEspalda EstiraManoPerfil",
     "mcGuiaInternaFantasma"},
    {"movKettaro_223",
     {34, 17, 52},
     {61, 66, 78, 90, 99, 104},
     "Aceite SaltaJeff",
     "AgachaEspalda EstiraManoPerfil",
     "mcGuiaSlender mcGuiaJeff mcGuiaJeffSalta"},
};

const FigureCase kVillains[] = {
    {"mcChancho_1330", {25, 0, 0}, {33}, "AprietaBoton", "Parado", "mcPanel mcSombra"},
    {"mcGrunthaxSala_1336", {18, 36, 54}, {70}, "BajaSillon", "Sentado MiraChancho", "mcSombra"},
};

void CheckFigure(const FigureCase& each) {
    SCOPED_TRACE(each.Class);
    const ClipClass* figure = Assets().Find(each.Class);
    ASSERT_NE(figure, nullptr);
    // Frame 1 holds the one stop marker, so a walk that began there would halt at once.
    EXPECT_EQ(FramesWith(*figure, "stop"), std::vector{1});
    EXPECT_EQ(FramesWith(*figure, "finish"), each.Marks);
    const char* directions[] = {"Front", "Lateral", "Back"};
    for (int i = 0; i < 3; i++) {
        int end = each.WalkEnds[i];
        EXPECT_EQ(FramesWith(*figure, "walk", directions[i]),
                  end ? std::vector{end} : std::vector<int>());
        int start = figure->Labels.at(std::string("Walk_") + directions[i]);
        EXPECT_GT(start, 1) << "frame 1 would stop the walk";
        EXPECT_TRUE(!end || start < end);
        EXPECT_TRUE(figure->Labels.contains(std::string("Stand_") + directions[i]));
    }

    // Each played label runs into a mark of its own.
    std::set<int> ends;
    for (const std::string& label : Words(each.Played)) {
        ASSERT_TRUE(figure->Labels.contains(label)) << label;
        // Finds the first finish at or after the label. With marks on 79 and 86, a label on frame
        // 80 ends at 86; a second label on 84 would end there too, and the insertion below would
        // fail.
        auto end = std::lower_bound(each.Marks.begin(), each.Marks.end(), figure->Labels.at(label));
        ASSERT_NE(end, each.Marks.end()) << label;
        EXPECT_TRUE(ends.insert(*end).second) << label;
    }
    for (const std::string& label : Words(each.Still))
        EXPECT_TRUE(figure->Labels.contains(label)) << label;

    for (const std::string& part : Words(each.Parts))
        EXPECT_NE(FindLayer(*figure, part), nullptr) << part;
    for (const char* part : {"mcGraph", "mcBlock", "mcBase", "mcDrag", "mcFront", "mcTarget"}) {
        const Layer* layer = FindLayer(*figure, part);
        ASSERT_NE(layer, nullptr) << part;
        // Frames count from 1 up to and including the last. A part missing on a single frame
        // fails, with the frame in the message.
        for (int frame = 1; frame <= figure->Frames; frame++)
            EXPECT_TRUE(layer->IsOn(frame)) << part << " on frame " << frame;
    }
}

}  // namespace

TEST(ClipAssets, HaveNoMistakes) {
    std::vector<std::string> faults;
    Assets(&faults);
    EXPECT_EQ(faults, std::vector<std::string>());
}

TEST(ClipAssets, HeroesKeepTheirFrames) {
    // Takes a copy, because the label lists are replaced. The joined strings must outlive
    // CheckFigure, as the case holds bare pointers into them.
    for (FigureCase each : kHeroes) {
        std::string played = std::string(kHeroPlayed) + each.Played;
        std::string still = std::string(kHeroStill) + each.Still;
        each.Played = played.c_str();
        each.Still = still.c_str();
        CheckFigure(each);

        const ClipClass* figure = Assets().Find(each.Class);
        for (const Layer& layer : figure->Layers) {
            // Heads with a single label have no faces to choose from and are passed over; the
            // others need all four.
            if (layer.Name != "mcCabeza" || layer.Child->Labels.size() == 1) continue;
            for (const char* face : {"Normal", "Asustado", "Alegre", "Lentes"})
                EXPECT_TRUE(layer.Child->Labels.contains(face)) << each.Class << " " << face;
        }
    }
}

TEST(ClipAssets, VillainsKeepTheirFrames) {
    for (const FigureCase& each : kVillains) CheckFigure(each);
}
