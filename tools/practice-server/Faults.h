#pragma once

#include "Http.h"

#include <optional>
#include <string>
#include <vector>

/// Something that goes wrong on purpose, so that a client can be tried against it.
struct Fault {
    enum Kind {
        Delay,    // answers after some seconds
        Hold,     // answers after the next release
        Status,   // answers with a status and body of its own
        Nonsense, // answers with a text that is no JSON
        Page,     // answers with a web page of 4 MB
        Cut,      // breaks off in the middle of the answer
        Behead,   // breaks off inside its head
        Close,    // closes without an answer
        Hang,     // never answers
        Clock,    // answers with a time that is so many seconds ahead
        Lean,     // answers with no more than it has to
        Reply,    // does what it's asked, and answers with a body of its own
    };

    std::string path; // all paths that contain it
    Kind kind = Status;
    long times = 1;
    double seconds = 0; // before anything happens
    int status = 500;
    std::string body;
};

/// The answer to this request without all that a server may leave out: a change says only that it's done, and
/// null stands for empty lists and for records of what there isn't.
std::string MakeLean(const Request& request, const std::string& body);

class Faults {
public:
    void Add(Fault fault) { faults.push_back(std::move(fault)); }
    void Clear();

    /// Whoever is held is answered, and nobody is held any more.
    void Release();
    int CountReleases() const { return releases; }

    /// The fault that befalls a request for this path, counted as one of its times.
    std::optional<Fault> Take(const std::string& path);

private:
    std::vector<Fault> faults;
    int releases = 0;
};
