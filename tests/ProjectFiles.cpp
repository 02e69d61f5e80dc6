#include "ProjectFiles.h"

std::string ProjectFile(const std::string& path) {
    return PROJECT_FOLDER "/" + path;
}

std::string BuildFile(const std::string& path) {
    return BUILD_FOLDER "/" + path;
}
