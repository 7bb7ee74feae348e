/*
 * Checks the tables of walkable floors and item footprints: measuring them, turning them into text
 * and back, comparing them, loading a game from them and sending them over HTTP. One test lists
 * places that a walk cannot reach. The upload tests run a small server in its own thread while the
 * game ticks in the test's thread; its notes are read once LoadsWith has stopped it.
 */
#include "engine/world/GridTables.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "engine/run/Loader.h"
#include "stage/LocalTexts.h"
#include "tests/World.h"

namespace {

TEST(GridTables, MakeTheSameGridsAsTheDrawings) {
    GridTables tables;
    CellMap measured;
    auto build = [](World& w) {
        objScene* scene = w.Scene("CUARTO_A");
        w.Thing("mcCaja", 200, 400);
        w.Person("mcAna", 400, 399, true);
        w.Person("mcEva", 500, 399);
        return scene;
    };
    {
        // This World ends with the block, before the next one is made; what was measured is kept
        // outside it.
        World w;
        objScene* scene = build(w);
        w.Start();
        tables = MeasureGrids();
        measured = scene->Grid.TerrenoMap;
    }
    ASSERT_EQ(tables.Bases.size(), 2u) << "the player's character blocks nothing";
    std::optional<GridTables> read = GridTablesFromText(GridTablesToText(tables));
    ASSERT_TRUE(read);
    EXPECT_TRUE(CompareGrids(*read, tables).empty());

    World w;
    objScene* scene = build(w);
    // Set before Start, so that loading takes the grids from the two hooks below instead of
    // measuring the drawings. The hooks refer to read, which is declared before this World and
    // outlives it.
    engine->Loading->UseTerrainMaps = true;
    w.Game.InitTerrainMaps = [&] {
        for (const GridTables::Grid& grid : read->Grids)
            AddTerrainMap(grid.Scene, grid.Walkable, grid.Floor);
    };
    w.Game.InitItemBaseCache = [&] {
        for (const GridTables::Base& base : read->Bases) AddItemBaseCache(base.Item, base.Cells);
    };
    w.Start();
    EXPECT_EQ(scene->Grid.TerrenoMap, measured);
    objItem* box = scene->FindItem("CAJA");
    EXPECT_TRUE(box->BaseBlocked && box->BaseCached);
}

TEST(GridTables, TellWhatHasChanged) {
    GridTables stored{{{"A", {-1}, {-1}}, {"B", {1, -1}, {1, -1}}}, {{"CAJA", "1;1;2"}}};
    GridTables measured{{{"B", {2, -1}, {1, -1}}, {"C", {-1}, {-1}}}, {{"CAJA", "1;1;2"}}};
    // What was measured is gone through first, B and C, then what is left in the stored table, A.
    // The equal CAJA yields no message.
    EXPECT_EQ(CompareGrids(stored, measured),
              (std::vector<std::string>{"The floor of B has changed",
                                        "The floor of C is not in the table",
                                        "The floor of A is no longer drawn"}));
    // One broken thing per line: a cell that is no number, a missing second list, an item without
    // cells, an unknown word.
    for (const char* broken : {"floor A 1,x -1\n", "floor A -1\n", "base CAJA\n", "other\n"})
        EXPECT_FALSE(GridTablesFromText(broken)) << broken;
}

TEST(GridTables, NameThePlacesThatNobodyReaches) {
    World w;
    objScene* scene = w.Scene("CUARTO_A");
    objItem* box = w.Thing("mcCaja", 200, 400);
    objItem* lamp = w.Thing("mcLampara", 400, 200);
    objItem* exit = w.Thing("mcFlecha", 600, 200, "FLECHA");
    w.Mark(scene->Movie, "mcGuiaCerca", {300, 400, 1, 1});
    w.Mark(scene->Movie, "mcGuiaLejos", {300, 100, 1, 1});
    for (objItem* item : {box, lamp, exit})
        item->AddFriend("MOUSE")->AddTask("CAMINA", "WALK", "TARGET", "", "START");
    for (const char* guide : {"mcGuiaCerca", "mcGuiaLejos", "mcGuiaNada"})
        w.RoomFlow(guide)->AddTask("VA", "WALK", "MOVIE", "", "START")->MovieName = guide;
    w.Start();
    // The lamp and the arrow are both at height 200, yet the arrow, a FLECHA, is not reported. No
    // clip is called mcGuiaNada, so it gets a message of its own.
    EXPECT_EQ(FindUnreachablePlaces(),
              (std::vector<std::string>{
                  "CUARTO_A: nobody can walk to LAMPARA (CAMINA of MOUSECUARTOA)",
                  "CUARTO_A: nobody can walk to mcGuiaLejos (VA of MCGUIALEJOS)",
                  "CUARTO_A: there is no place to stand at mcGuiaNada (VA of MCGUIANADA)"}));
}

// The developer's service on a free port of this machine.
struct Service {
    int Listener = socket(AF_INET, SOCK_STREAM, 0);
    int Port = 0;
    std::string Answer;
    std::vector<std::string> Requests;
    std::thread Thread;

    explicit Service(std::string answer) : Answer(std::move(answer)) {
        sockaddr_in place = {};
        place.sin_family = AF_INET;
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof place;
        // Port 0 lets the system pick a free one, which getsockname then tells.
        bind(Listener, reinterpret_cast<sockaddr*>(&place), size);
        listen(Listener, 8);
        getsockname(Listener, reinterpret_cast<sockaddr*>(&place), &size);
        Port = ntohs(place.sin_port);
        Thread = std::thread([this] { Serve(); });
    }
    ~Service() { Stop(); }

    // LoadsWith calls this and the destructor does again, so the second call returns at once. The
    // shutdown makes the waiting accept fail, which ends Serve; the socket is closed after the
    // join, when the thread no longer uses it.
    void Stop() {
        if (!Thread.joinable()) return;
        shutdown(Listener, SHUT_RDWR);
        Thread.join();
        close(Listener);
    }

    void Serve() {
        for (int client; (client = accept(Listener, nullptr, nullptr)) >= 0; close(client)) {
            std::string request;
            char part[1000];
            while (request.find("\r\n\r\n") == std::string::npos) {
                ssize_t count = recv(client, part, sizeof part, 0);
                if (count <= 0) break;
                request.append(part, size_t(count));
            }
            // The time differs from run to run, so it is cut off with what follows; without it
            // find gives npos and the whole request stays.
            Requests.push_back(request.substr(0, request.find("&time=")));
            std::string reply = "HTTP/1.0 200 OK\r\n\r\n" + Answer;
            // A client that has gone away must give an error here, not a signal that ends the
            // process.
            send(client, reply.data(), reply.size(), MSG_NOSIGNAL);
        }
    }
};

// Loads a game that measures its grids while the service runs. True when play has begun.
bool LoadsWith(World& w, Service& service) {
    stage::LocalTexts texts;
    w.Stage.Outside.GetText = [&](const std::string& address, auto answer) {
        texts.Get(address, answer);
    };
    w.Game.TerrainToolAddress = "http://localhost:" + std::to_string(service.Port) + "/";
    w.Game.TerrainToolGameName = "Vexlings2";
    // Gives up after 500 rounds, since LoadingDone stays false after a refusal. Answers are run
    // here, in the test's thread, between ticks.
    for (int i = 0; i < 500 && !engine->Loading->LoadingDone; i++) {
        w.Tick();
        for (const auto& answer : texts.TakeAnswers()) answer();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    service.Stop();
    // The function refers to texts, which ends on return.
    w.Stage.Outside.GetText = nullptr;
    return engine->Loading->LoadingDone;
}

TEST(TerrainUpload, SendsEveryRoomBeforePlayBegins) {
    World w;
    w.Scene("CUARTO_A")->Grid.BoundsTerreno = stage::Rect{0, 395, 20, 9};
    w.Scene("CUARTO_B")->Grid.BoundsTerreno = stage::Rect{0, 300, 799, 239};
    w.Thing("mcSemilla", 200, 400);
    Service service("SUCCESS");
    EXPECT_TRUE(LoadsWith(w, service));
    // The terrains go first, then the footprints. mcSemilla was added after CUARTO_B and so
    // belongs to it, which leaves CUARTO_A with an empty table.
    ASSERT_EQ(service.Requests.size(), 4u);
    const std::string start = "GET /save_terrain_data.php?game=Vexlings2&file=";
    EXPECT_EQ(service.Requests[0],
              start +
                  "CUARTO_A_terrain.txt&data=AddTerrainMap%28%27CUARTO_A%27%2C%5B1%2C-1%5D%2C"
                  "%5B1%2C-1%5D%29%3B");
    EXPECT_EQ(service.Requests[2], start + "CUARTO_A_item_base.txt&data=%3B%0D%0A");
    EXPECT_TRUE(service.Requests[3].starts_with(
        start + "CUARTO_B_item_base.txt&data=AddItemBaseCache%28%27SEMILLA%27%2C%27"));
}

TEST(TerrainUpload, ARefusalKeepsTheGameFromStarting) {
    World w;
    w.Scene("CUARTO_A");
    w.Scene("CUARTO_B");
    Service service("no");
    EXPECT_FALSE(LoadsWith(w, service));
    EXPECT_EQ(service.Requests.size(), 1u);
    EXPECT_EQ(w.Errors.size(), 1u);
    w.Errors.clear();
}

}  // namespace
