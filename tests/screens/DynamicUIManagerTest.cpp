#include "ui/framework/DynamicUIManager.h"
#include "SignedIn.h"

#include "economy/wallet/InputPriceData.h"
#include "engine/ui/Image.h"
#include "matchmaking/views/FightButton.h"
#include "store/actions/AccountActions.h"

namespace {

/// The configuration changes screens.
class DynamicUIManagerTest : public SignedIn {
protected:
    void Configure(const std::string& patches) {
        const Json body = Json::Parse(R"({"config": {"dynamicUi": {"views": )" + patches + "}}}");
        server.Command(
            "faults",
            Json{{"path", "/content/vexo"}, {"do", "status"}, {"status", 200}, {"body", body}}.ToText());
        Finish(StoreActions::GetRemoteConfig(server.Address() + "/content/vexo.json"));
    }
};

TEST_F(DynamicUIManagerTest, ChangesAViewAtEachShow) {
    Configure(R"([{"root": "SelectLanguage", "disables": ["window/btnConfirm"],
        "addComponents": {"window/image/label": {"fullName": "Label",
            "properties": {"text": "Speak up", "color": "#FF0000"}},
                          "window": {"fullName": "CanvasGroup", "properties": {"alpha": 0.5}}}},
        {"root": "SelectLanguage", "delayFrames": 3, "deletes": ["window/image"]},
        {"root": "Settings", "deletes": [""]}])");
    BaseUIView* view = UIManager::Instance()->Show(ViewNames::SelectLanguage);
    const Ref<SceneObject> ribbon = view->GetObject()->Find("window/image");
    EXPECT_FALSE(view->GetObject()->Find("window/btnConfirm")->IsActive());
    EXPECT_EQ(ribbon->Find("label")->GetComponent<Label>()->GetText(), "Speak up");
    EXPECT_EQ(ribbon->Find("label")->GetComponent<Label>()->GetColor(), Color(1, 0, 0, 1));
    Frame::Run(0.01);
    Frame::Run(0.01);
    EXPECT_TRUE(ribbon);
    for (int i = 0; i < 3; ++i) Frame::Run(0.01);
    EXPECT_FALSE(ribbon);
}

/// What isn't open stays as it is, and the rest is done all the same.
TEST_F(DynamicUIManagerTest, StaysAwayFromWhatIsTheClientsOwn) {
    Configure(R"([{"root": "SelectLanguage", "addComponents": {
            "window": {"fullName": "Image", "fields": {"nonsense": 1, "isPointerTarget": false},
                       "properties": {"keepsAspect": true}, "methods": {"Nothing": []}},
            "": {"fullName": "FightButton"}}},
        {"root": "InputPrice", "disables": [""], "addComponents":
            {"window/title/%": {"fullName": "Label", "properties": {"text": "Free!"}}}},
        {"root": "Settings", "disables": ["!InputPrice/window"]}])");
    BaseUIView* view = Show(ViewNames::SelectLanguage);
    const auto* window = view->GetObject()->Find("window")->GetComponent<Image>();
    EXPECT_TRUE(window->isPointerTarget);
    EXPECT_TRUE(window->KeepsAspect());
    EXPECT_EQ(view->GetObject()->GetComponent<FightButton>(), nullptr);

    view = Show(ViewNames::InputPrice, {.initData = InputPriceData{}});
    Show(ViewNames::Settings);
    EXPECT_TRUE(view->IsActive());
    EXPECT_TRUE(view->GetObject()->Find("window")->IsActive());
    EXPECT_NE(view->GetObject()->Find("window/title")->GetComponentInChildren<Label>()->GetText(), "Free!");
}

} // namespace
