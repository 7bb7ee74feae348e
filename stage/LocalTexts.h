#pragma once

#include <functional>
#include <string>
#include <vector>

namespace stage {

// Fetches texts by HTTP from a development server on this very machine; other hosts are refused.
class LocalTexts {
public:
    using Answer = std::function<void(std::string)>;

    LocalTexts() = default;
    LocalTexts(const LocalTexts&) = delete;
    ~LocalTexts();

    void Get(const std::string& address, Answer answer);
    // Reads on without waiting, and gives back the answers that are complete now.
    std::vector<std::function<void()>> TakeAnswers();

private:
    struct Request {
        int Socket;
        stage::LocalTexts::Answer Answer;
        std::string Received;
    };

    std::vector<Request> _requests;
};

}  // namespace stage
