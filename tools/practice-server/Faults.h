#pragma once

#include "Http.h"

#include <optional>
#include <string>
#include <vector>

/// A deliberate fault, to test how clients handle it.
struct Fault {
    enum Kind {
        Delay,    // responds after some seconds
        Hold,     // responds after the next release
        Status,   // responds with the given status and body
        Nonsense, // responds with text that isn't JSON
        Page,     // responds with a web page of 4 MB
        Cut,      // drops the connection inside the response body
        Behead,   // drops the connection inside the response headers
        Close,    // closes the connection without a response
        Hang,     // never responds
        Clock,    // reports a time that is `seconds` ahead
        Lean,     // responds with the minimum (see MakeLean)
        Reply,    // handles the request, but responds with the given body
    };

    std::string path; // affects all paths that contain this text
    Kind kind = Status;
    long times = 1;
    double seconds = 0; // the delay or, for Clock, how far the reported time is ahead
    int status = 500;
    std::string body;
};

/// Reduces a response to the minimum that a server may send: for a change only that it succeeded, and null in
/// place of empty lists, empty records and records with a null id.
std::string MakeLean(const Request& request, const std::string& body);

class Faults {
public:
    void Add(Fault fault) { faults.push_back(std::move(fault)); }
    void Clear();

    /// Lets all held requests continue, and removes the faults that hold them.
    void Release();
    int CountReleases() const { return releases; }

    /// Returns the fault for a request with this path, if any, and counts it as one of its `times`.
    std::optional<Fault> Take(const std::string& path);

private:
    std::vector<Fault> faults;
    int releases = 0;
};
