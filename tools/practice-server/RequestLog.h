#pragma once

#include "Http.h"

#include <deque>

/// The last requests, for tests that want to see what a client asked. Passwords, codes and tokens are left
/// out.
class RequestLog {
public:
    void Add(const Request& request, int status); // 0 when there was no answer
    void Clear() { entries.clear(); }
    std::string ToJson() const; // a JSON array

private:
    std::deque<std::string> entries; // as JSON texts
};
