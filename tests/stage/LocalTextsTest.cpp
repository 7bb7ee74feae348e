/*
 * Fetches texts over HTTP from a small server in the same process, and tries addresses and answers
 * that must come to nothing. The server answers a single connection on its own thread, while the
 * test's thread waits for the answer and runs the callback. A test that got an answer joins the
 * server's thread before it reads the request or lets the server go.
 */
#include "stage/LocalTexts.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <thread>

namespace stage {
namespace {

// Answers one request on a free port of this machine and keeps what was asked.
struct Server {
    int Listener = socket(AF_INET, SOCK_STREAM, 0);
    int Port = 0;
    std::string Asked;
    std::thread Thread;

    explicit Server(std::string answer) {
        sockaddr_in place = {};
        place.sin_family = AF_INET;
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof place;
        // The port is still 0 here, so the system picks a free one, which getsockname then tells.
        bind(Listener, reinterpret_cast<sockaddr*>(&place), size);
        // Listening starts before the thread does, so a connection made before accept simply
        // waits.
        listen(Listener, 1);
        getsockname(Listener, reinterpret_cast<sockaddr*>(&place), &size);
        Port = ntohs(place.sin_port);
        Thread = std::thread([this, answer] {
            int client = accept(Listener, nullptr, nullptr);
            char request[1000];
            ssize_t count = recv(client, request, sizeof request, 0);
            // A failed recv gives -1, which is kept as an empty request.
            Asked.assign(request, size_t(std::max<ssize_t>(count, 0)));
            send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
            close(client);
        });
    }
    ~Server() { close(Listener); }
};

std::string Fetch(const std::string& address) {
    LocalTexts texts;
    // Differs from the empty text that stands for a failure, so a callback that never came can be
    // told apart.
    std::string received = "no answer";
    texts.Get(address, [&](std::string text) { received = std::move(text); });
    for (int i = 0; i < 1000 && received == "no answer"; i++) {
        // The callbacks run here, on the caller's thread, so the received text needs no lock.
        for (const auto& answer : texts.TakeAnswers()) answer();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return received;
}

TEST(LocalTexts, FetchesFromThisMachine) {
    Server server("HTTP/1.0 200 OK\r\nX: y\r\n\r\ntext\r\n\r\nmore");
    std::string port = std::to_string(server.Port);
    // Only the first blank line ends the headers; the second belongs to the text. The space and
    // the line break in the address are escaped, or they would add a header line to the request.
    EXPECT_EQ(Fetch("http://localhost:" + port + "/save.php?a=b c\r\nX: 1"), "text\r\n\r\nmore");
    server.Thread.join();
    EXPECT_TRUE(server.Asked.starts_with("GET /save.php?a=b%20c%0D%0AX:%201 HTTP/1.0\r\n"));
}

TEST(LocalTexts, FailuresAnswerWithAnEmptyText) {
    Server server("HTTP/1.0 404 Not Found\r\n\r\nsorry");
    EXPECT_EQ(Fetch("http://127.0.0.1:" + std::to_string(server.Port) + "/"), "");
    server.Thread.join();
    // Another host, another protocol, a port where no server is expected, a port above 65535, a
    // host that only begins like this machine's name, and no address at all.
    for (const char* address : {"http://example.org/", "https://localhost/", "http://localhost:1/",
                                "http://localhost:99999/", "http://localhost.example.org/", ""})
        EXPECT_EQ(Fetch(address), "") << address;
}

}  // namespace
}  // namespace stage
