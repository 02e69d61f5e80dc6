#pragma once

#include <string>

/// Returns a random id that can't be guessed, such as "0f8fad5b-d9cb-469f-a165-70867728950e".
std::string NewGuid();
