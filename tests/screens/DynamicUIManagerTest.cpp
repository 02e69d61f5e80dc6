/*
 * Sends patches of screens through the remote configuration and checks what they do to the views
 * shown afterwards: open members change, questions about money, toasts and tooltips don't, and
 * pages keep working without the parts that a patch takes away. Configure comes before the view is
 * shown, because that is when a patch is applied. What was refused or missing is read from a
 * Log::Capture, which must be created before the view is shown.
 */
#include "ui/framework/DynamicUIManager.h"
#include "SignedIn.h"

#include "economy/wallet/InputPriceData.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "localization/LocalizedText.h"
#include "matchmaking/views/FightButton.h"
#include "store/actions/AccountActions.h"
#include "store/actions/FriendActions.h"
#include "store/actions/GuildActions.h"
#include "store/actions/RewardActions.h"
#include "ui/framework/ToastHelper.h"
#include "ui/widgets/choices/CommonPromt.h"

namespace {

/// Tests patches of screens by the remote configuration.
class DynamicUIManagerTest : public SignedIn {
protected:
    void Configure(const std::string& patches) {
        // The four braces at the end close dynamicUi, config, configuration and the outer object,
        // so patches must be a complete JSON list.
        server.Command("config",
                       R"({"configuration": {"config": {"dynamicUi": {"views": )" + patches + "}}}}");
        Finish(StoreActions::GetRemoteConfig(server.Address() + "/content/vexo-app-config-base-dev.json"));
    }
};

TEST_F(DynamicUIManagerTest, PatchesAViewEachTimeItIsShown) {
    // The first patch is applied at once and the second three frames later. The third belongs to
    // another view; its empty path means that view itself.
    Configure(R"([{"root": "SelectLanguage", "enables": ["window/localeContainer/%%/bg"],
        "disables": ["window/localeContainer"],
        "addComponents": {
            "window/image/label": {"fullName": "Label",
                "properties": {"text": "Speak up", "color": "#FF0000"}},
            "window": {"fullName": "CanvasGroup", "properties": {"alpha": 0.5}},
            "window/btnConfirm/label": {"fullName": "LocalizedText", "fields": {"locId": "locid.cancel"},
                "methods": {"Reload": [], "SaveConfig": [], "Nothing": []}}},
        "removeComponents": {"": "TabNavigator"},
        "disableComponents": {"window/image": "Image"}},
        {"root": "SelectLanguage", "delayFrames": 3, "deletes": ["window/image"]},
        {"root": "Settings", "deletes": [""]}])");
    const Log::Capture log;
    SceneObject* view = UIManager::Instance()->Show(ViewNames::SelectLanguage)->GetObject();
    // Unlike a plain pointer, the Ref turns false when the object is destroyed, so it can be
    // tested after the delayed deletion.
    const Ref<SceneObject> ribbon = view->Find("window/image");
    const auto* title = ribbon->Find("label")->GetComponent<Label>();
    EXPECT_FALSE(view->Find("window/localeContainer")->IsActive());
    EXPECT_EQ(title->GetText(), "Speak up");
    EXPECT_EQ(title->GetColor(), Color(1, 0, 0, 1));
    // Reload has read the text of the new locId; the two methods that were refused or not found
    // didn't prevent it.
    EXPECT_EQ(view->Find("window/btnConfirm/label")->GetComponent<Label>()->GetText(), "Cancel");
    EXPECT_FALSE(ribbon->GetComponent<Image>()->IsEnabled());
    EXPECT_TRUE(log.Contains("may not call SaveConfig at \"window/btnConfirm/label\" in SelectLanguage"));
    EXPECT_TRUE(log.Contains("Method Not Found: Nothing"));
    // After two frames the delay of three isn't over; after three more, five in all, the ribbon
    // must be gone.
    Frame::Run(0.01);
    Frame::Run(0.01);
    EXPECT_TRUE(ribbon);
    for (int i = 0; i < 3; ++i) Frame::Run(0.01);
    EXPECT_FALSE(ribbon);
}

/// Other members stay unchanged, and the rest of the patch is applied.
TEST_F(DynamicUIManagerTest, ChangesOnlyOpenMembers) {
    Configure(R"([{"root": "SelectLanguage", "addComponents": {
            "window": {"fullName": "Image", "fields": {"nonsense": 1, "isPointerTarget": false},
                       "properties": {"keepsAspect": true}},
            "": {"fullName": "FightButton"}}}])");
    BaseUIView* view = Show(ViewNames::SelectLanguage);
    const auto* window = view->GetObject()->Find("window")->GetComponent<Image>();
    // The patch wanted false, but this member isn't open to patches, whereas keepsAspect is.
    EXPECT_TRUE(window->isPointerTarget);
    EXPECT_TRUE(window->KeepsAspect());
    // The class as a whole is refused here, so not even an unchanged FightButton is added.
    EXPECT_EQ(view->GetObject()->GetComponent<FightButton>(), nullptr);
}

/// Neither a patch of the view itself nor one of another view may change it or its layer.
TEST_F(DynamicUIManagerTest, LeavesQuestionsAboutMoneyAlone) {
    Configure(R"([{"root": "InputPrice", "disables": [""], "addComponents":
            {"window/title/%": {"fullName": "Label", "properties": {"text": "Free!"}}}},
        {"root": "CommonPromt", "disables": [""]},
        {"root": "GuildDonation", "disables": [""]},
        {"root": "Settings", "disables": ["!InputPrice/window"]},
        {"root": "Settings", "addComponents":
            {"!UIManager/Panel": {"fullName": "CanvasGroup", "properties": {"alpha": 0}}}}])");
    BaseUIView* view = Show(ViewNames::InputPrice, {.initData = InputPriceData{}});
    const SceneObject* layer = view->GetObject()->GetParent();
    // This sets off the two patches of Settings that reach out of their own view with an
    // exclamation mark, to the question's window and to the Panel layer.
    Show(ViewNames::Settings);
    EXPECT_TRUE(view->IsActive());
    EXPECT_TRUE(view->GetObject()->Find("window")->IsActive());
    EXPECT_NE(view->GetObject()->Find("window/title")->GetComponentInChildren<Label>()->GetText(), "Free!");
    // Checks each ancestor up to the root, since an alpha of 0 on one of them would hide the
    // question.
    for (; layer; layer = layer->GetParent()) EXPECT_FALSE(layer->GetComponent<CanvasGroup>());
    EXPECT_TRUE(Show(ViewNames::CommonPromt, {.initData = CommonPromtData{}})->IsActive());
    EXPECT_TRUE(Show(ViewNames::GuildDonation)->IsActive());
}

/// Toasts and tooltips can cover a question and look like a part of it.
TEST_F(DynamicUIManagerTest, LeavesToastsAndTipsAlone) {
    Configure(R"([{"root": "ToastMessage", "addComponents":
            {"regex-messageText$": {"fullName": "Label", "properties": {"text": "Free!"}}}},
        {"root": "Settings", "disables": ["!UIManager/Tooltip", "!Tooltip/content"]}])");
    ToastHelper::Show("Done!");
    Frame::Run(0.1);
    EXPECT_EQ(Toast(), "Done!");
    // Showing Settings applies the patch that aims at the tooltips.
    Show(ViewNames::Settings);
    EXPECT_TRUE(Scenes::Find("UIManager/Tooltip/content"));
}

TEST_F(DynamicUIManagerTest, PagesSurviveDeletedObjects) {
    const auto showQuests = [this](const char* what) {
        Configure(R"([{"root": "QuestHub", ")" + std::string(what) +
                  R"(": ["window/tabs/tabViews/%%/%%"]}])");
        Show(ViewNames::QuestHub);
        ASSERT_TRUE(RunUntil([] { return Find("detailView") != nullptr; }));
        Finish(StoreActions::Quest_GetList()); // fills the page again
        for (int i = 0; i < 3; ++i) Frame::Run(0.01);
        EXPECT_EQ(Seen(), ViewNames::QuestHub);
        UIManager::Instance()->Hide(ViewNames::QuestHub);
    };
    const Log::Capture log;
    showQuests("disables");
    // Disabled labels can still be filled. This check must precede the deletion, because both
    // rounds write to the same capture.
    EXPECT_FALSE(log.Contains("there is no Label")) << log.Text();
    showQuests("deletes");
    EXPECT_TRUE(log.Contains("there is no Label")) << log.Text();
}

TEST_F(DynamicUIManagerTest, PagesSurviveDeletedListEntries) {
    Configure(
        R"([{"root": "Guild", "deletes": ["window/content/pages/members/membersView/%/members/tmpSorts/GP"]},
        {"root": "Shop", "deletes": ["window/strip/shelves/content/Stickers"]},
        {"root": "Friends", "deletes": ["window/pages/Friends/friendTemplate"]}])");
    Show(ViewNames::Guild);
    ASSERT_TRUE(RunUntil([] { return Find("members"); }));
    Tap("members");
    ASSERT_TRUE(RunUntil([] { return Find("Name"); }));
    EXPECT_FALSE(Find("GP"));
    Tap("Name");
    for (int i = 0; i < 2; ++i) {
        Show(ViewNames::Shop);
        // The shelf of this tab has been deleted, so the page can't go to it, but must stay
        // usable.
        Tap("tabs/Stickers");
        Tap("tabs/Resources");
        EXPECT_EQ(Seen(), ViewNames::Shop);
        UIManager::Instance()->Hide(ViewNames::Shop);
    }
    Show(ViewNames::Friends);
    // Fills the list whose template for entries was deleted.
    Finish(StoreActions::GetFriends(0, StoreActions::MaxFriends));
    for (int i = 0; i < 3; ++i) Frame::Run(0.01);
    EXPECT_EQ(Seen(), ViewNames::Friends);
}

/// The objects remain, but without a component of their layout.
TEST_F(DynamicUIManagerTest, PagesSurviveRemovedComponents) {
    Configure(
        R"([{"root": "VexoFilter", "removeComponents": {"window/controls/classCheckboxs/image": "Toggle"}},
        {"root": "Guild", "removeComponents":
            {"window/content/pages/overview/%/treasury/scroll/%/prefabTreasury": "Button"}},
        {"root": "HomePvELobby", "removeComponents": {"fightButton": "Image"}}])");
    const Log::Capture log;
    // VexoFilter comes twice to cover showing it again after its Toggle was removed.
    for (const char* view :
         {ViewNames::VexoFilter, ViewNames::VexoFilter, ViewNames::Guild, ViewNames::HomePvELobby}) {
        Show(view);
        // Refills the treasury, whose prefab has lost its Button.
        Finish(StoreActions::Guild_GetTreasury());
        for (int i = 0; i < 3; ++i) Frame::Run(0.01);
        EXPECT_EQ(Seen(), view);
        UIManager::Instance()->Hide(view);
    }
    for (const char* part : {"Toggle", "Button"})
        EXPECT_TRUE(log.Contains("there is no " + std::string(part))) << log.Text();
}

/// Servers can add any component with an open member to any object.
TEST_F(DynamicUIManagerTest, AnyClassCanBeAddedSafely) {
    Json patches = Json::List();
    for (const ClassType* type : ClassType::All()) {
        // A patch holds at most one component per path, so each class gets a patch of its own,
        // with two different objects to be added to.
        Json patch{{"root", "SelectLanguage"}};
        for (const char* path : {"window/btnConfirm", "window/localeContainer"})
            patch.Edit("addComponents").Set(path, Json{{"fullName", type->name}});
        patches.Add(patch);
    }
    Configure(patches.ToText());
    const Log::Capture refusals;
    const BaseUIView* view = UIManager::Instance()->Show(ViewNames::SelectLanguage);
    // Gives the added components time to start and update; the view must still be the current one
    // afterwards.
    for (int i = 0; i < 30; ++i) Frame::Run(0.01);
    EXPECT_EQ(UIManager::Instance()->GetCurrentView(), view);
}

} // namespace
