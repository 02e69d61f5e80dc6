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

/// The form for founding a guild, for a price or with a code. The guild's owner later uses it to change
/// everything but the name:
///
///     UIManager::Instance()->Show(ViewNames::GuildCreate, {.initData = GuildCreateViewData{guild}});
class GuildCreateView : public ViewOf<GuildCreateViewData> {
public:
    // Called by the layout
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
    /// Opens the player's guild, if the server says that there is one.
    void GoToMyGuild();
    /// Replaces the form by the guild's page.
    void OpenMyGuild();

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
    /// The name of the chosen avatar. Its picture may still be loading.
    std::string avatar;
    ServerChange change;
};
