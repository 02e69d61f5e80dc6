/*
 * Switches a screen between its content, a loading circle and a notice with a retry. The choice is
 * derived anew in Fill from two facts: whether the cache knows the profile of userId, and whether
 * a request is still awaited. Load and Reload start requests, and a change of the profiles in the
 * store leads back to Fill, so a success needs no handling of its own in Load.
 */
#include "social/profile/ProfileLoader.h"

#include "engine/core/Reflect.h"
#include "localization/LocText.h"
#include "models/GameProfilesData.h"
#include "store/ErrorText.h"
#include "store/GameProfileStateCache.h"
#include "store/GameServerAPI.h"
#include "store/actions/AccountActions.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/loading/ListNotice.h"
#include "ui/widgets/motion/LoadingCircle.h"

REFLECT(ProfileLoader, Component) {
    FIELDS(content);
}

void ProfileLoader::OnFirstFrame() {
    Follow<GameProfilesData>(this, &ProfileLoader::Fill);
}

// The id and isLoading have to be set before Fill, which reads both. With asksServer false and an
// unknown profile, the notice therefore appears at once.
void ProfileLoader::Load(const std::string& user, bool asksServer) {
    userId = user;
    isLoading = asksServer;
    Fill();
    if (!asksServer) return;
    // A loaded profile is shown by Fill, which is called when the store changes.
    const auto onProfile = [this, user](const GameProfileStateCache::Profile& profile) {
        // Only a failure for the user still shown ends the loading. Without the id check, a late
        // failure for an earlier user would replace the circle with the notice while the current
        // request is running.
        if (user == userId && !profile) OnLoadingEnded();
    };
    GameProfileStateCache::Instance()->GetProfileAsync(user, {this, onProfile});
}

void ProfileLoader::Reload() {
    static constexpr const char* tag = "profile";
    UIManager::Instance()->ShowLoading(tag);
    // Bound to this component, unlike the callback below, because it touches the component's
    // fields.
    const Callback<> onLoaded(this, &ProfileLoader::OnLoadingEnded);
    // This callback has no owner, so it hides the loading indicator even if this screen is destroyed.
    const auto onAnswer = [onLoaded](const ActionPtr& action) {
        UIManager::Instance()->HideLoading(tag);
        if (action->error) ToastHelper::Show(ErrorText(*action->error));
        onLoaded();
    };
    GameServerAPI::Dispatch(StoreActions::GetGameProfiles({userId}), ActionCallback(onAnswer));
}

void ProfileLoader::OnLoadingEnded() {
    isLoading = false;
    Fill();
}

void ProfileLoader::Fill() {
    const bool isKnown = GameProfileStateCache::GetProfileSync(userId) != nullptr;
    content->SetActive(isKnown);
    constexpr bool isActive = false;
    // Fill runs many times, so the circle and the notice are created on the first call and reused.
    if (!circle) circle = UIHelper::CreateCenterLoadingCircle(GetObject(), isActive);
    if (!notice) notice = UIHelper::New<ListNotice>("Components/ListNotice", GetObject());
    circle->GetObject()->SetActive(!isKnown && isLoading);
    notice->GetObject()->SetActive(false);
    static constexpr LocText::Text missing{"locid.profile.missing", "This profile can't be shown right now."};
    // A known profile wins over isLoading: content is shown even while a request runs. If it is
    // unknown, isLoading true gives the circle and false gives the notice.
    if (!isKnown && !isLoading) notice->Show(missing(), {this, &ProfileLoader::Reload});
}
