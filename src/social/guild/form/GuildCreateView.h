#pragma once

#include "social/guild/GuildCreateViewData.h"
#include "ui/framework/ServerChange.h"
#include "ui/framework/ViewOf.h"

#include <string>

class Button;
class CountrySelector;
class Image;
class InputField;
class Label;
class PriceView;
class Toggle;
struct GuildSettings;

/// The form with which a player founds a guild, for a price or with a code, and with which its leader later
/// changes all but the name:
///
///     UIManager::Instance()->Show(ViewNames::GuildCreate, {.initData = GuildCreateViewData{guild}});
class GuildCreateView : public ViewOf<GuildCreateViewData> {
public:
    // For the layout
    void RefreshButtons();
    void OnClickCreate();
    void OnClickUpdate();
    void OnClickChooseAvatar();
    void OnClickRedeemCode();

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const GuildCreateViewData& data) override;
    void OnShown() override;

private:
    friend Reflection;

    bool IsEditing() const { return viewData.guild != nullptr; }
    void SetAvatar(const std::string& name);
    GuildSettings ReadForm() const;
    void OnFounded();
    void OnFoundingFailed(const ActionPtr& action);
    void OnUpdateFailed(const ActionPtr& action);
    /// Asks the server which guild is the player's, and goes there if there is one.
    void GoToMyGuild();

    Ref<Label> tmpTitle;
    Ref<Image> imageAvatar;
    Ref<InputField> inputName;
    Ref<InputField> inputDesc;
    Ref<Toggle> togglePassword;
    Ref<InputField> inputPassword;
    Ref<CountrySelector> countrySelector;
    Ref<Button> buttonCreate;
    Ref<Button> buttonUpdate;
    Ref<Button> buttonRedeem;
    Ref<PriceView> price;

    GuildCreateViewData viewData;
    /// The chosen one, whatever picture is seen meanwhile.
    std::string avatar;
    ServerChange change;
};
