#pragma once

#include "Http.h"

#include <deque>

/// The latest requests, for tests that check what a client sent. Passwords, codes and tokens are hidden.
class RequestLog {
public:
    void Add(const Request& request, int status); // 0 if there was no response
    void Clear() { entries.clear(); }
    std::string ToJson() const; // a JSON array

private:
    std::deque<std::string> entries; // in JSON
};
