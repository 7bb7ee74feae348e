/*
 * Asks a server on this machine for texts without waiting for the reply. Get checks the address,
 * connects and sends the request; TakeAnswers, called again and again, collects what has come and
 * returns a function for each finished request. A refused or failed request stands in the same
 * list with socket -1 and yields an empty text at the next TakeAnswers. An open socket belongs to
 * its request and is closed when that ends or with the object.
 */
#include "stage/LocalTexts.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <charconv>
#include <string_view>

namespace stage {
namespace {

struct Address {
    int Port = 0;
    std::string Path;
};

// What an address may not hold as it is.
std::string Escaped(std::string_view path) {
    const char* digits = "0123456789ABCDEF";
    std::string escaped;
    for (unsigned char letter : path) {
        // A space becomes %20 and byte 233 becomes %E9 (14 and 9), while a % stays, so that an
        // address escaped before is not escaped twice.
        if (letter > ' ' && letter < 127)
            escaped += char(letter);
        else
            escaped += {'%', digits[letter / 16], digits[letter % 16]};
    }
    return escaped;
}

// "http://localhost:8080/path". Port 0 for anything that is not on this machine.
Address ReadAddress(std::string_view address) {
    constexpr std::string_view kStart = "http://";
    if (!address.starts_with(kStart)) return {};
    address.remove_prefix(kStart.size());
    // Without a slash, find gives npos; the minimum then makes the whole rest the host and leaves
    // the path empty.
    size_t slash = std::min(address.find('/'), address.size());
    std::string_view host = address.substr(0, slash);
    std::string_view path = address.substr(slash);

    int port = 80;
    if (size_t colon = host.find(':'); colon != host.npos) {
        std::string_view digits = host.substr(colon + 1);
        auto read = std::from_chars(digits.data(), digits.data() + digits.size(), port);
        // The digits must fill the rest of the host: "80a" and an empty port are refused.
        if (read.ec != std::errc() || read.ptr != digits.data() + digits.size()) return {};
        host = host.substr(0, colon);
    }
    if (host != "localhost" && host != "127.0.0.1") return {};
    if (port < 1 || port > 65535) return {};
    return {port, path.empty() ? "/" : Escaped(path)};
}

int Ask(const Address& address) {
    int handle = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    if (handle < 0) return -1;
    sockaddr_in place = {};
    place.sin_family = AF_INET;
    place.sin_port = htons(uint16_t(address.Port));
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    // With HTTP/1.0 the server closes the connection after its reply, which is how ReadOn sees the
    // end.
    std::string request = "GET " + address.Path + " HTTP/1.0\r\nHost: localhost\r\n\r\n";
    // This machine answers or refuses at once.
    if (connect(handle, reinterpret_cast<sockaddr*>(&place), sizeof place) == 0 &&
        send(handle, request.data(), request.size(), MSG_NOSIGNAL) == ssize_t(request.size()))
        return handle;
    close(handle);
    return -1;
}

// True when the other side has said everything.
bool ReadOn(int handle, std::string& received) {
    char piece[4096];
    while (true) {
        ssize_t count = recv(handle, piece, sizeof piece, MSG_DONTWAIT);
        // Nothing there yet means asking again later; another error ends the request with what has
        // come.
        if (count < 0) return errno != EAGAIN && errno != EWOULDBLOCK;
        if (count == 0) return true;
        received.append(piece, size_t(count));
    }
}

// The text behind the headers; empty unless the server found it.
std::string TextOf(const std::string& received) {
    // In "HTTP/1.0 200 OK" the three characters after the first space are the status.
    size_t space = received.find(' ');
    size_t headersEnd = received.find("\r\n\r\n");
    if (space == std::string::npos || headersEnd == std::string::npos) return "";
    return received.substr(space + 1, 3) == "200" ? received.substr(headersEnd + 4) : "";
}

}  // namespace

LocalTexts::~LocalTexts() {
    for (const Request& request : _requests) close(request.Socket);
}

void LocalTexts::Get(const std::string& address, Answer answer) {
    Address place = ReadAddress(address);
    _requests.push_back({place.Port ? Ask(place) : -1, std::move(answer), ""});
}

std::vector<std::function<void()>> LocalTexts::TakeAnswers() {
    std::vector<std::function<void()>> answers;
    for (size_t i = 0; i < _requests.size();) {
        Request& request = _requests[i];
        if (request.Socket >= 0 && !ReadOn(request.Socket, request.Received)) {
            // The index moves on only here, as the erase below brings the next request to it.
            i++;
            continue;
        }
        if (request.Socket >= 0) close(request.Socket);
        // Left for the caller to run, so that an answer may call Get without changing the list
        // under this loop.
        answers.push_back([answer = std::move(request.Answer), text = TextOf(request.Received)] {
            answer(text);
        });
        _requests.erase(_requests.begin() + i);
    }
    return answers;
}

}  // namespace stage
