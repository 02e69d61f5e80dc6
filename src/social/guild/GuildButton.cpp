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
    circle->GetTransform()->SetLocalScale({0.72f, 0.72f}); // a ring around the icon
}

void GuildButton::OnFirstFrame() {
    // At the first sign-in the account's kind comes after the home.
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
    // Whoever has opened another screen meanwhile isn't called back.
    const auto* home = GetComponentInParents<BaseUIView>();
    if (UIManager::Instance()->GetTopView(LayerType::Panel) != home->GetViewProperty().Name) return;
    // Nobody knows whether the player has a guild.
    if (!mine.updatedAt.IsSet()) return ToastHelper::Show(LocText::Guild::Failed());
    ViewDoor::OpenPage(mine.HasGuild() ? ViewNames::Guild : ViewNames::GuildSearch);
}

void GuildButton::SetFetching(bool isFetching) {
    button->SetInteractable(!isFetching);
    circle->GetObject()->SetActive(isFetching);
}
