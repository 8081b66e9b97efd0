// The few things that leave the computer. Only addresses that begin with "https://" are followed.
#pragma once

#include <atomic>
#include <string>
#include <thread>
#include <vector>

using Form = std::vector<std::pair<std::string, std::string>>; // names and values

std::string Encoded(const Form& form); // "a=1&b=x%20y": for a query, or the body of a post
// Letters of a name and perhaps of a port: any other could lead somewhere else.
bool IsHostName(const std::string& text);
bool OpenInBrowser(const std::string& address);

// Posts a form on a thread of its own. Its end gives the post up.
class WebPost {
public:
    WebPost(std::string address, const Form& form);

    bool IsDone() const { return isDone_; }
    const std::string& Fault() const { return fault_; } // once done; empty: the server has taken it

private:
    std::string fault_;
    std::atomic<bool> isDone_ = false;
    std::jthread thread_;
};
