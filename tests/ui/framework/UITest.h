#pragma once

#include "FoundObject.h"
#include "Hands.h"
#include "engine/core/SceneObject.h"
#include "ui/framework/BaseUIView.h"
#include "ui/framework/UIManager.h"

#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <string>
#include <vector>

/// Everything that has happened to StoryViews, such as "A before 5" or "A shown".
extern std::vector<std::string> story;

/// Records its hooks in `story`. A test can react to an entry: react["A hided"] = …
class StoryView : public BaseUIView {
public:
    static std::map<std::string, std::function<void(StoryView&)>> react;

protected:
    void OnCreated() override { Tell("created"); }
    void OnBeforeShow(const Any& data) override;
    void OnShown() override { Tell("shown"); }
    void OnBeforeHide() override { Tell("leaves"); }
    void OnHided() override { Tell("hided"); }
    void OnFreezingChanged() override { Tell(IsFreezing() ? "frozen" : "back"); }

private:
    void Tell(const std::string& what);
};

/// The game's UIManager in an empty scene, with four StoryViews: A, B, C and D.
class UITest : public testing::Test, protected Hands {
protected:
    void SetUp() override;
    void TearDown() override;

    static UIManager& Manager() { return *UIManager::Instance(); }
    static BaseUIView* Show(const std::string& name, const ShowOptions& options = {}) {
        return Manager().Show(name, options);
    }
    /// The visible views of a layer, from back to front: "A B".
    static std::string Seen(const std::string& layer = "Panel");
    static FoundObject Find(const std::string& path);
    static void Run(double seconds);
};
