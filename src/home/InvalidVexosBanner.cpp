/*
 * Lists the ids of the active team's invalid members in a banner, which is hidden if there are
 * none. FillData builds the text from DefaultTeam, which it follows from the first frame on.
 */
#include "home/InvalidVexosBanner.h"

#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/LocalPlayerProfile.h"
#include "ui/creatures/DefaultTeam.h"
#include "ui/framework/UIManager.h"

REFLECT(InvalidVexosBanner, Component) {
    FIELDS(root, messageText);
    METHODS(OnClick);
}

void InvalidVexosBanner::OnFirstFrame() {
    DefaultTeam::Follow(this, &InvalidVexosBanner::FillData);
}

void InvalidVexosBanner::FillData() {
    std::string names;
    if (const auto team = DefaultTeam::Get()) {
        for (const TeamMemberData& fighter : team->fighters) {
            // The first id gets "#" and later ones ", #", so 12 and 34 become "#12, #34".
            if (!fighter.isValid) names += (names.empty() ? "#" : ", #") + fighter.fighterId;
        }
    }
    // `names` is also empty if there is no team.
    root->SetActive(!names.empty());
    static constexpr LocText::Text message{"locid.home.invalid",
                                           "These can't battle: {N}. Tap to change your team."};
    messageText->SetText(message({names}));
}

void InvalidVexosBanner::OnClick() {
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:home-pve-team"));
    // The active team is read at the time of the tap, so the list opens with the current one.
    UIManager::Instance()->Show(ViewNames::MyTeams,
                                {.initData = LocalPlayerProfile::Instance()->GetCommonData().activeTeam});
}
