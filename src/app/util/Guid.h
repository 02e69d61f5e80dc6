#pragma once

#include <string>

/// A random id that nobody can guess, in the form "0f8fad5b-d9cb-469f-a165-70867728950e".
std::string NewGuid();
