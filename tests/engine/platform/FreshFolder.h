#pragma once

#include "engine/platform/DataFolder.h"
#include "engine/platform/Files.h"

#include <gtest/gtest.h>
#include <stdlib.h>

#include <filesystem>
#include <fstream>
#include <string>

/// Gives each test a data folder of its own.
class FreshFolder : public testing::Test {
protected:
    FreshFolder() { DataFolder::Use(root); }
    ~FreshFolder() override {
        Files::List(root); // waits for unfinished writes
        DataFolder::Use("");
        std::filesystem::remove_all(root);
    }

    /// Creates a file as another program would, without Files.
    std::string Place(const std::string& name, const std::string& content) const {
        Files::List(root);
        const std::filesystem::path path = std::filesystem::path(root) / name;
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path) << content;
        return path.string();
    }

    std::string root = [] {
        std::string name = testing::TempDir() + "client-XXXXXX";
        return std::string(mkdtemp(name.data()));
    }();
};
