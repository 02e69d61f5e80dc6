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

/// What happened to views, in the words of their names: "A before 5", "A shown".
extern std::vector<std::string> story;

/// Tells its life to the story, and does what a test wants when it comes to a point: react["A hided"] = …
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

/// The game's own UIManager in an empty scene, with the views A, B, C and D, which are StoryViews.
class UITest : public testing::Test, protected Hands {
protected:
    void SetUp() override;
    void TearDown() override;

    static UIManager& Manager() { return *UIManager::Instance(); }
    static BaseUIView* Show(const std::string& name, const ShowOptions& options = {}) {
        return Manager().Show(name, options);
    }
    /// The views of a layer that are seen, from back to front: "A B".
    static std::string Seen(const std::string& layer = "Panel");
    static FoundObject Find(const std::string& path);
    static void Run(double seconds);
};
