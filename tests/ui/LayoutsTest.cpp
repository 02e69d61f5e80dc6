#include "app/Installation.h"
#include "engine/core/Frame.h"
#include "engine/core/Layout.h"
#include "engine/core/Resources.h"

#include <gtest/gtest.h>

namespace {

/// Opens every layout of the game, so that a misspelt field or a button without its operation is found here
/// and not by a player.
TEST(LayoutsTest, AreWhole) {
    Installation::Open();
    for (const char* folder : {"views", "scenes"}) {
        for (const std::string& file : Resources::List(folder)) {
            if (!file.ends_with(".xml")) continue;
            const Log::Capture log;
            Layout::Get(file.substr(0, file.size() - 4));
            EXPECT_EQ(log.Text(), "") << file;
        }
    }
    Frame::Shutdown();
    Layout::ClearCache();
    Resources::ClearFolders();
}

} // namespace
