/*
 * Sets up the whole interface on test time, with four small views named A to D that report what
 * happens to them. The reports go to the global `story`, and a test can attach reactions to single
 * lines of it through `react`. SetUp() writes the views as files into a folder of this process and
 * adds it to the resources; TearDown() undoes that.
 */
#include "UITest.h"

#include "app/Installation.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/core/Resources.h"
#include "engine/core/Scenes.h"
#include "engine/stage/Stage.h"

#include <filesystem>
#include <fstream>

std::vector<std::string> story;
std::map<std::string, std::function<void(StoryView&)>> StoryView::react;

REFLECT(StoryView, BaseUIView) {}

void StoryView::OnBeforeShow(const Any& data) {
    Tell(data.IsNone() ? "before" : "before " + std::to_string(data.Get<int>()));
}

void StoryView::Tell(const std::string& what) {
    const std::string line = GetObject()->name + " " + what;
    // The line is added before its reaction runs, so lines caused by the reaction come after it. A
    // reaction mustn't remove its own entry from `react`, as it would destroy the function being
    // run.
    story.push_back(line);
    if (const auto found = react.find(line); found != react.end()) found->second(*this);
}

static std::filesystem::path Folder() {
    return std::filesystem::temp_directory_path() / ("views" + std::to_string(getpid()));
}

void UITest::SetUp() {
    Clock::UseTestTime();
    Stage::SetSize({1920, 1080});
    std::filesystem::create_directories(Folder() / "views");
    for (const char* name : {"A", "B", "C", "D"})
        std::ofstream(Folder() / "views" / (std::string(name) + ".xml"))
            << "<view id=\"" << name << "\" type=\"StoryView\"/>";
    Installation::Open();
    Resources::AddFolder(Folder());
    story.clear();
}

void UITest::TearDown() {
    // Reactions may refer to variables of the finished test, so they go before the shutdown can
    // set off more reports.
    StoryView::react.clear();
    Frame::Shutdown();
    Layout::ClearCache();
    Resources::ClearFolders();
    std::filesystem::remove_all(Folder());
}

FoundObject UITest::Find(const std::string& path) {
    // The path is passed on so that a failed search can name it.
    return {Manager().GetObject()->Find(path), path};
}

std::string UITest::Seen(const std::string& layer) {
    std::string names;
    for (const SceneObject* object : Find(layer)->GetChildren()) {
        if (object->IsActiveInTree() && object->GetComponent<BaseUIView>())
            names += (names.empty() ? "" : " ") + object->name;
    }
    return names;
}

void UITest::Run(double seconds) {
    // Time advances in whole frames of 0.05 seconds, rounded up: 0.08 runs two frames. The margin
    // of 0.001 prevents an extra frame when the sum falls just short of the target through
    // rounding.
    for (double time = 0; time < seconds - 0.001; time += 0.05) Frame::Run(0.05);
}
