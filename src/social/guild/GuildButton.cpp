#include "social/guild/GuildButton.h"

#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "localization/texts/GuildTexts.h"
#include "models/PlayerStatData.h"
#include "social/guild/GuildService.h"
#include "store/config/AccountMode.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/ViewDoor.h"
#include "ui/widgets/motion/LoadingCircle.h"

REFLECT(GuildButton, Component) {}

void GuildButton::OnCreated() {
    button = GetComponent<Button>();
    button->onClick.Set(this, &GuildButton::OnClick);
    circle = UIHelper::CreateCenterLoadingCircle(GetObject(), false);
    circle->GetTransform()->SetLocalScale({0.72f, 0.72f}); // makes it a ring around the icon
}

void GuildButton::OnFirstFrame() {
    // On the first sign-in, the account's type arrives only after the home screen has opened.
    Follow<PlayerStatData>(this, [this] {
        if (!AccountMode::IsWeb3Mode()) GetObject()->SetActive(false);
    });
}

void GuildButton::OnClick() {
    SetFetching(true);
    GuildService::CheckMyGuild({this, &GuildButton::OnMyGuildChecked});
}

void GuildButton::OnMyGuildChecked(const UserGuild& mine) {
    SetFetching(false);
    // Don't open the page if the player has moved on to another one.
    const auto* home = GetComponentInParents<BaseUIView>();
    if (UIManager::Instance()->GetTopView(LayerType::Panel) != home->GetViewProperty().Name) return;
    // The request has failed, so it isn't known whether the player has a guild.
    if (!mine.updatedAt.IsSet()) return ToastHelper::Show(LocText::Guild::Failed());
    ViewDoor::OpenPage(mine.HasGuild() ? ViewNames::Guild : ViewNames::GuildSearch);
}

void GuildButton::SetFetching(bool isFetching) {
    button->SetInteractable(!isFetching);
    circle->GetObject()->SetActive(isFetching);
}
