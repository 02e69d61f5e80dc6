/*
 * Serves as one form for founding a guild and for editing one, depending on IsEditing.
 * RefreshButtons decides whether the form can be sent, and ReadForm turns the fields into the
 * settings that both requests carry. Founding leads on to the new guild's page, while an update
 * just closes the form. If the response is lost, founding looks for the player's guild, and an
 * update closes the form as if it had worked.
 */
#include "social/guild/form/GuildCreateView.h"

#include "config/ViewNames.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/InputView.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "localization/texts/GuildTexts.h"
#include "models/LoginData.h"
#include "models/economy/CurrencyData.h"
#include "social/guild/GuildService.h"
#include "social/guild/form/CountrySelector.h"
#include "social/guild/form/GuildChooseAvatarView.h"
#include "store/GameServerAPI.h"
#include "store/actions/GuildActions.h"
#include "store/actions/ShopActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ViewDoor.h"
#include "ui/goods/PriceView.h"
#include "ui/people/BaseGuildView.h"
#include "ui/widgets/choices/CommonPromt.h"

REFLECT(GuildCreateView, BaseUIView) {
    FIELDS(tmpTitle, imageAvatar, inputName, inputDesc, togglePassword, inputPassword, countrySelector,
           buttonCreate, buttonUpdate, buttonRedeem, price);
    METHODS(RefreshButtons, OnClickCreate, OnClickUpdate, OnClickChooseAvatar, OnClickRedeemCode);
}

/// Returns the text of a field without blanks around it.
static std::string Read(const InputField& field) {
    return std::string(Letters::Trim(field.GetText()));
}

void GuildCreateView::OnFirstFrame() {
    // Aligns the placeholder too, so that typed text starts where the hint was.
    for (Label* text : {&*inputDesc->view->label, &*inputDesc->view->placeholder})
        text->Set<&TextStyle::vertical>(TextVerticalAlign::Top);
    // The balance decides whether the guild can be paid for, so the buttons must follow it.
    Follow<CurrencyData>(this, &GuildCreateView::RefreshButtons);
}

void GuildCreateView::OnBeforeShow(const GuildCreateViewData& data) {
    viewData = data;
    // An empty guild for founding, so that the lines below clear whatever the form held before.
    const GuildData guild = IsEditing() ? *data.guild : GuildData();
    buttonCreate->GetObject()->SetActive(!IsEditing());
    buttonRedeem->GetObject()->SetActive(!IsEditing());
    buttonUpdate->GetObject()->SetActive(IsEditing());
    price->GetObject()->SetActive(!IsEditing());
    tmpTitle->SetText(IsEditing() ? LocText::Guild::UpdateGuild() : LocText::Guild::CreateGuild());

    SetAvatar(guild.avatar);
    countrySelector->Setup(guild.countryCode);
    // The name can be chosen only when founding.
    inputName->SetInteractable(!IsEditing());
    inputName->SetTextSilently(guild.name);
    inputDesc->SetTextSilently(guild.description);
    togglePassword->SetValueSilently(guild.passwordRequired);
    inputPassword->SetTextSilently("");
    // The server doesn't send the old password, so it has to be typed again.
    static constexpr LocText::Text once{"locid.guild.form.password", "Password to join"},
        again{"locid.guild.form.password.again", "Enter the password again"};
    inputPassword->SetPlaceholder(guild.passwordRequired ? again() : once());
    // The fields were set silently, so the buttons and the password field have to be brought up to
    // date here.
    RefreshButtons();
    // Only founding has a price. When new balances arrive, RefreshButtons runs again through
    // Follow.
    if (!IsEditing() && GameServerAPI::Store()->GetCurrencies()->IsOutdated())
        GameServerAPI::Dispatch(StoreActions::GetCurrencies());
}

// The name is locked while editing, so the description is the first field that can be typed in.
void GuildCreateView::OnShown() {
    const Ref<InputField>& firstField = IsEditing() ? inputDesc : inputName;
    firstField->Activate();
}

void GuildCreateView::SetAvatar(const std::string& name) {
    avatar = name;
    BaseGuildView::LoadAvatar(imageAvatar.Get(), name);
}

// Has to run after each change to the fields, the code or the balances, as the buttons keep their
// state until then.
void GuildCreateView::RefreshButtons() {
    const GuildConfig& config = RemoteConfigRoot::Current().guild;
    const bool isFree = !viewData.redeemCode.empty();
    // Must come before IsAffordable below, which judges the amount shown here. With a redeem code,
    // that is 0 instead of the configured cost.
    price->Show({.id = config.createCurrency, .amount = isFree ? 0.0 : config.createCost});
    inputPassword->GetObject()->SetActive(togglePassword->GetValue());
    // Blanks don't count: with the toggle on, a password of two spaces is missing. When editing a
    // guild with a password, the update stays disabled until one is typed.
    const bool isPasswordMissing = togglePassword->GetValue() && Read(*inputPassword).empty();
    const bool isComplete = !isPasswordMissing && !Read(*inputName).empty() && !Read(*inputDesc).empty();
    buttonUpdate->SetInteractable(isComplete);
    buttonCreate->SetInteractable(isComplete && price->IsAffordable());
}

// Trims the texts just as RefreshButtons does, so what was checked is what gets sent. No country
// gives an empty code.
GuildSettings GuildCreateView::ReadForm() const {
    const Country* country = countrySelector->GetValue();
    return {.name = Read(*inputName),
            .description = Read(*inputDesc),
            .avatar = avatar,
            .countryCode = country ? country->ISO : "",
            .passwordRequired = togglePassword->GetValue(),
            .password = Read(*inputPassword)};
}

// If the response is lost, the balances are read again, since the price may have been paid.
void GuildCreateView::OnClickCreate() {
    change.Send(
        {StoreActions::Guild_Create(ReadForm(), viewData.redeemCode)}, {this, &GuildCreateView::OnFounded},
        {.reread = &StoreActions::GetCurrencies, .onFailed = {this, &GuildCreateView::OnFoundingFailed}});
}

// Founding may have cost something, so the balances are reloaded before moving on.
void GuildCreateView::OnFounded() {
    GameServerAPI::Dispatch(StoreActions::GetCurrencies());
    GoToMyGuild();
}

// After a refusal, the form stays open with its entries, so that the player can correct them.
void GuildCreateView::OnFoundingFailed(const ActionPtr& action) {
    // The guild may have been founded although the response was lost.
    if (!action->error->IsRefusal()) GoToMyGuild();
}

// Used after success and after a lost response alike. If the reloaded membership has no guild, the
// form simply stays open.
void GuildCreateView::GoToMyGuild() {
    static constexpr const char* loadingTag = "load_created_guild";
    UIManager::Instance()->ShowLoading(loadingTag);
    const auto onMyGuild = [this,
                            me = GameServerAPI::Store()->GetLoginData()->userId](const UserGuild& mine) {
        // Comes before the checks, so that the loading screen goes away whatever the answer is.
        UIManager::Instance()->HideLoading(loadingTag);
        // The account may have changed during the request; `me` is the player who sent the form.
        if (!mine.HasGuild() || !GameServerAPI::Store()->GetLoginData()->IsMe(me)) return;
        if (!IsFreezing()) return OpenMyGuild();
        // A link has led to another page, so the guild opens on return.
        Later::Call(Until([this] { return !IsFreezing(); }), {this, &GuildCreateView::OpenMyGuild});
    };
    GuildService::ReloadMyGuild({this, onMyGuild});
}

void GuildCreateView::OpenMyGuild() {
    // The form may have been closed while it waited for the page to unfreeze.
    if (!IsActive()) return;
    Hide();
    // Without data, the guild page looks up the player's own guild, which is the new one.
    ViewDoor::OpenPage(ViewNames::Guild);
}

void GuildCreateView::OnClickUpdate() {
    // Reloads the guild for its page, since the response may contain only some of the changes.
    const auto onUpdated = [this] {
        // The guild's page follows the store, so the form needn't wait for this response.
        GuildService::GetGuild(viewData.guild->id, {}, FetchMode::Fetch);
        Hide();
    };
    // Holds its own copy of the ID, so it doesn't depend on `viewData` later.
    const auto reread = [id = viewData.guild->id] { return StoreActions::Guild_Get(id); };
    change.Send({StoreActions::Guild_Update(ReadForm())}, {this, onUpdated},
                {.reread = reread, .onFailed = {this, &GuildCreateView::OnUpdateFailed}});
}

void GuildCreateView::OnUpdateFailed(const ActionPtr& action) {
    // The update may have got through all the same; the guild's page shows what the server has.
    if (!action->error->IsRefusal()) Hide();
}

// SetAvatar only changes the form; the name is sent with the rest by ReadForm.
void GuildCreateView::OnClickChooseAvatar() {
    const GuildChooseAvatarView::ViewData data{.callback = {this, &GuildCreateView::SetAvatar}};
    UIManager::Instance()->Show(ViewNames::GuildChooseAvatar, {.initData = data});
}

void GuildCreateView::OnClickRedeemCode() {
    static constexpr LocText::Text title{"locid.guild.form.code", "Redeem code"},
        placeholder{"locid.guild.form.code.hint", "Enter code…"};
    // The code is only stored here and goes out with the request to found the guild. " AB12 "
    // becomes "AB12" and the price drops to 0; submitting only blanks removes the code and brings
    // the price back.
    const auto onCode = [this](const std::string& code) {
        viewData.redeemCode = Letters::Trim(code);
        RefreshButtons();
    };
    const CommonPromt::ViewData question{.closable = true,
                                         .title = title(),
                                         .message = LocText::Guild::RedeemCodeMessage(),
                                         .button = LocText::Ok(),
                                         .defaultValue = viewData.redeemCode,
                                         .placeholder = placeholder(),
                                         .onSubmit = {this, onCode}};
    UIManager::Instance()->Show(ViewNames::CommonPromt, {.initData = question});
}
