/*
 * Runs the form for a new tournament, either from defaults or from a copy of an existing one. The
 * draft in `data` collects the choices: pickers for prize, shares, ratings and whitelist write to
 * it through their callbacks, then ShowChoices updates the screen. Text fields, toggles and the
 * other selectors keep their own values, which OnSubmit moves into the draft before sending it.
 * The type is the exception, since OnTypeChanged stores it at once.
 */
#include "modes/tournaments/form/TournamentCreateView.h"

#include "app/util/CommonExtensions.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/InputView.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "localization/LocText.h"
#include "models/economy/CurrencyData.h"
#include "modes/tournaments/TournamentService.h"
#include "modes/tournaments/form/TournamentPickerData.h"
#include "store/GameServerAPI.h"
#include "store/actions/ModeActions.h"
#include "store/actions/ShopActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/CurrencyView.h"
#include "ui/goods/PriceView.h"
#include "ui/widgets/choices/CommonPromt.h"
#include "ui/widgets/choices/EnumSelector.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

REFLECT(TournamentCreateView, BaseUIView) {
    FIELDS(title, inputName, inputDesc, inputPassword, selectType, selectCapacity, selectRegisterTime,
           selectLength, toggleArtifact, selectArtifactLevel, toggleCardLv2, rewardView, tmpSchema,
           tmpEloRange, tmpWhitelist, price, tmpError, buttonSubmit);
    METHODS(RefreshButtons, OnTypeChanged, OnClickRewardSchema, OnClickEloRange, OnClickReward,
            OnClickWhitelist, OnSubmit);
}

namespace {

// The selector's options are made in this order, and GetChosenType uses the chosen index to look
// up the type here.
constexpr TourType types[] = {TourType::Public, TourType::Private, TourType::GuildOnly};

/// Returns texts such as "30m" and "1.5h".
std::string ToDuration(int minutes) {
    // For example, 45 gives "45m", 60 gives "1h" and 90 gives "1.5h".
    return minutes < 60 ? fmt::format("{}m", minutes) : fmt::format("{:g}h", minutes / 60.0);
}

// Offers the values in the given order and selects `chosen`. If it isn't among them, as when the
// configuration no longer has a copied tournament's capacity, the first one is selected: with 10,
// 20 and 50, a chosen 20 gives index 1 and 30 gives index 0.
void Fill(EnumSelector& selector, const std::vector<int>& values, int chosen,
          std::string (*toText)(int value)) {
    std::vector<OptionData> options;
    for (const int value : values) options.push_back({.text = toText(value), .data = value});
    const auto found = std::ranges::find(values, chosen);
    selector.Setup(std::move(options), found == values.end() ? 0 : static_cast<int>(found - values.begin()));
}

// Works for selectors set up by Fill, whose options carry their number as data.
int GetNumber(const EnumSelector& selector) {
    return selector.GetSelectedOption().data.Get<int>();
}

// Returns the lowest place that a row covers, whatever the order of the rows; 0 if there are none.
int FindLastPaid(const std::vector<RewardSchema>& rows) {
    int last = 0;
    for (const RewardSchema& row : rows) last = std::max(last, row.toTop);
    return last;
}

// Counts the player's own tournaments in the store. OnSubmit compares this number before and after
// a request.
std::ptrdiff_t CountMine() {
    return std::ranges::count_if(GameServerAPI::Store()->GetTournaments()->tournaments,
                                 [](const auto& one) { return TournamentService::IsMine(*one); });
}

std::string ReadTrimmed(const InputField& field) {
    return std::string(Letters::Trim(field.GetText()));
}

} // namespace

void TournamentCreateView::OnFirstFrame() {
    // The placeholder gets the same alignment as the typed text, so that the text doesn't jump
    // when the player starts to type.
    for (Label* text : {&*inputDesc->view->label, &*inputDesc->view->placeholder})
        text->Set<&TextStyle::vertical>(TextVerticalAlign::Top);
}

Tournament TournamentCreateView::MakeNew() {
    Tournament made;
    // The shares add up to 100 and the ranks have no gap, so SelectSchemaView would accept them
    // unchanged.
    made.rewardSchema = {{.fromTop = 1, .toTop = 1, .percentage = 40},
                         {.fromTop = 2, .toTop = 2, .percentage = 30},
                         {.fromTop = 3, .toTop = 3, .percentage = 20},
                         {.fromTop = 4, .toTop = 4, .percentage = 10}};
    return made;
}

/// Copies the settings that the host originally chose for `source`, but not what has happened to it since.
Tournament TournamentCreateView::MakeCopy(const Tournament& source) {
    Tournament made = source;
    made.isCancelled = false;
    made.currentPlayers = 0;
    // The winners get only `percent` of what the host pays, so calculate what the host paid.
    const auto* pool = RemoteConfigRoot::Current().tournament.rewardPools.Find(made.totalReward.id);
    // If the winners get 80 percent and the reward is 800, the host paid 800 * 100 / 80 = 1000.
    // Without this, each copy of a copy would have a smaller prize. If the pool is gone or pays 0
    // percent, the amount stays, which also avoids a division by zero.
    if (pool && pool->percent > 0)
        made.totalReward.amount = std::nearbyint(made.totalReward.amount * 100 / pool->percent);
    CalculatePercentages(made.rewardSchema);
    MakePercentagesAddUp(made.rewardSchema);
    // A source without rewards would leave the form with no winners, so it gets the defaults of a
    // new tournament.
    if (made.rewardSchema.empty()) made.rewardSchema = MakeNew().rewardSchema;
    return made;
}

void TournamentCreateView::OnBeforeShow(const TournamentCreateViewData& opened) {
    static constexpr LocText::Text create{"locid.tour.form.create", "Create Tournament"},
        clone{"locid.tour.form.clone", "Clone Tournament"};
    title->SetText(opened.clone ? clone() : create());
    // A fresh draft each time, so nothing is left from the last time the form was open.
    data = opened.clone ? MakeCopy(*opened.clone) : MakeNew();
    inputName->SetTextSilently(data.name);
    inputDesc->SetTextSilently(data.description);
    // The password isn't taken over from the source. The host of a private copy has to enter one
    // before the submit button works.
    inputPassword->SetTextSilently("");
    // This must come before the next two calls: both read the type selector, which would otherwise
    // be empty or still show the last choice.
    FillOptions();
    ShowChoices();
    OnTypeChanged();
    // The form doesn't wait for the balances; it can be filled in meanwhile.
    if (GameServerAPI::Store()->GetCurrencies()->IsOutdated())
        GameServerAPI::Dispatch(StoreActions::GetCurrencies());
}

void TournamentCreateView::FillOptions() {
    std::vector<OptionData> typeOptions;
    for (const TourType type : types) typeOptions.push_back({.text = TournamentService::GetTypeText(type)});
    const auto chosenType = std::ranges::find(types, data.type) - std::begin(types);
    selectType->Setup(std::move(typeOptions), static_cast<int>(chosenType));

    const TournamentConfig& config = RemoteConfigRoot::Current().tournament;
    const auto toNumber = [](int number) { return std::to_string(number); };
    // The record has no length of its own, so it's worked out from the dates: a tournament from
    // 10:00 to 11:30 gives 90, which selects "1.5h" if that is offered.
    const auto lengthInMinutes = (data.endAt.Seconds() - data.startAt.Seconds()) / 60;
    Fill(*selectCapacity, config.capacityOptions, data.maxPlayers, toNumber);
    Fill(*selectLength, config.lengthOptions, static_cast<int>(lengthInMinutes), &ToDuration);
    constexpr int noChoice = 0; // selects the first option
    Fill(*selectRegisterTime, config.registerTimeOptions, noChoice, &ToDuration);

    // Level 0 isn't among these, so a draft without artifacts selects level 1, while the toggle
    // below is off and OnSubmit ignores the level.
    Fill(*selectArtifactLevel, {1, 2, 3, 4}, data.artifactLevel,
         [](int level) { return LocText::Format("locid.battle.level", {level}); });
    toggleArtifact->SetValueSilently(data.artifactLevel > 0);
    toggleCardLv2->SetValueSilently(data.evolutionPartEnabled);
}

// Shows the parts of the draft that the pickers can change. Each picker's callback ends up here,
// so a new choice of this kind needs its text here too.
void TournamentCreateView::ShowChoices() {
    rewardView->Setup(data.totalReward);
    // The host pays the full prize, so the price is the reward itself, before the pool's
    // percentage is taken.
    price->Show(data.totalReward);
    tmpSchema->SetText(TournamentService::GetTopText(FindLastPaid(data.rewardSchema)));
    tmpEloRange->SetText(fmt::format("{} - {}", data.fromElo, data.toElo));
    tmpWhitelist->SetText(std::to_string(data.whitelist.size()));
    RefreshButtons();
}

TourType TournamentCreateView::GetChosenType() const {
    return types[selectType->GetValue()];
}

void TournamentCreateView::OnTypeChanged() {
    // Pickers and OnSubmit work with the draft, so it has to follow the selector right away.
    data.type = GetChosenType();
    // Only a private tournament has a use for the password. Text already typed stays in the field
    // if the type changes.
    inputPassword->SetInteractable(data.type == TourType::Private);
    RefreshButtons();
}

// Called after each change in the form. Checks the fields themselves, because the draft gets their
// texts only in OnSubmit.
void TournamentCreateView::RefreshButtons() {
    // Trimmed as in OnSubmit, so a password of spaces alone counts as missing.
    const bool lacksPassword = GetChosenType() == TourType::Private && ReadTrimmed(*inputPassword).empty();
    buttonSubmit->SetInteractable(!ReadTrimmed(*inputName).empty() && !ReadTrimmed(*inputDesc).empty() &&
                                  !lacksPassword);
    selectArtifactLevel->SetInteractable(toggleArtifact->GetValue());
    // An error from the last submit may no longer apply once something has changed.
    tmpError->SetText("");
}

void TournamentCreateView::OnClickRewardSchema() {
    // Gets a copy of the rows, so closing the picker without confirming leaves the draft alone.
    const SelectSchemaViewData opened{.schemas = data.rewardSchema,
                                      .callback = {this, &TournamentCreateView::CallbackSchema}};
    UIManager::Instance()->Show(ViewNames::SelectSchema, {.initData = opened});
}

void TournamentCreateView::CallbackSchema(const std::vector<RewardSchema>& rows) {
    data.rewardSchema = rows;
    ShowChoices();
}

void TournamentCreateView::OnClickEloRange() {
    // The lower limit isn't set here, so the default of SelectRangeViewData applies.
    const SelectRangeViewData opened{.from = data.fromElo,
                                     .to = data.toElo,
                                     .max = 9000,
                                     .callback = {this, &TournamentCreateView::CallbackEloRange}};
    UIManager::Instance()->Show(ViewNames::SelectRange, {.initData = opened});
}

void TournamentCreateView::CallbackEloRange(int from, int to) {
    data.fromElo = from;
    data.toElo = to;
    ShowChoices();
}

void TournamentCreateView::OnClickReward() {
    // The preset is the full amount that the host pays, not the winners' part. wholeNumbers makes
    // the picker drop fractions before it calls back.
    const SelectRewardViewData opened{.preset = data.totalReward,
                                      .currencies = RemoteConfigRoot::Current().tournament.rewardPools,
                                      .wholeNumbers = true,
                                      .callback = {this, &TournamentCreateView::CallbackReward}};
    UIManager::Instance()->Show(ViewNames::SelectReward, {.initData = opened});
}

void TournamentCreateView::CallbackReward(const CurrencyAmount& reward) {
    data.totalReward = reward;
    ShowChoices();
}

// Lets the host edit the whole list as text, one address on each line. The answer replaces the old
// list, so removing a line removes that player.
void TournamentCreateView::OnClickWhitelist() {
    static constexpr LocText::Text title{"locid.tour.form.whitelist", "Whitelist Players"},
        message{"locid.tour.form.whitelist.hint", "Only these addresses can join"},
        placeholder{"locid.tour.form.whitelist.empty", "Enter list addresses"},
        submit{"locid.tour.form.submit", "Submit"};
    std::string known;
    for (const std::string& address : data.whitelist)
        known += address + "\n"; // even after the last one, so that the player can type the next
    const CommonPromt::ViewData question{.closable = true,
                                         .lines = 9,
                                         .title = title(),
                                         .message = message(),
                                         .button = submit(),
                                         .defaultValue = known,
                                         .placeholder = placeholder(),
                                         .onSubmit = {this, &TournamentCreateView::CallbackWhitelist}};
    UIManager::Instance()->Show(ViewNames::CommonPromt, {.initData = question});
}

// Splits the text at separators and adds each address once. "A1, b2 a1" becomes "a1" and "b2": the
// lower case makes the last entry equal to the first. An empty text clears the list.
void TournamentCreateView::CallbackWhitelist(const std::string& text) {
    constexpr std::string_view separators = " ,\n\r\t";
    const std::string addresses = Letters::Lower(text) + "\n"; // the line break ends the last address
    data.whitelist.clear();
    std::string address;
    for (const char letter : addresses) {
        const bool isSeparator = separators.find(letter) != std::string_view::npos;
        if (!isSeparator) {
            // Collects letters until a separator ends the address. Between a comma and the space
            // after it nothing is collected, so no empty entry is added.
            address += letter;
        } else if (!address.empty()) {
            CommonExtensions::AddIfNotExist(data.whitelist, address);
            address.clear();
        }
    }
    // Updates the number of addresses on the form, which the message then repeats.
    ShowChoices();
    ToastHelper::Show(LocText::Format("locid.tour.form.whitelist.done", {data.whitelist.size()}));
}

// Completes the draft from the fields, checks it against the chosen shares and sends it. The form
// stays open until the server has answered, so the host can correct the input and submit again.
void TournamentCreateView::OnSubmit() {
    data.name = ReadTrimmed(*inputName);
    data.description = ReadTrimmed(*inputDesc);
    data.password = ReadTrimmed(*inputPassword);
    data.maxPlayers = GetNumber(*selectCapacity);
    // Level 0 tells the server and TournamentView that artifacts aren't allowed, whatever level
    // the selector shows.
    data.artifactLevel = toggleArtifact->GetValue() ? GetNumber(*selectArtifactLevel) : 0;
    data.evolutionPartEnabled = toggleCardLv2->GetValue();
    // A copy of a guild's tournament still has that guild's id, which must not stay if the host
    // chose another type.
    if (data.type != TourType::GuildOnly) data.guildId.clear();
    // Each paid rank needs a player who can reach it: with 10 places, shares for the top 10 are
    // fine, but not for the top 11. Capacity and shares are chosen separately, so this can only be
    // checked once both are known.
    if (data.maxPlayers < FindLastPaid(data.rewardSchema)) {
        static constexpr LocText::Text error{"locid.tour.form.capacity",
                                             "Capacity must be greater or equal top reward schema"},
            invalid{"locid.tour.form.invalid", "Invalid input"};
        tmpError->SetText(error());
        return ToastHelper::Show(invalid());
    }
    // If the response was lost, the tournament may exist all the same. Compare the names, since the player
    // may have closed the form meanwhile and opened it again for another tournament.
    const auto onFailed = [this, known = CountMine(), name = data.name] {
        // `known` was counted before sending, so a higher count means that the host has a new
        // tournament. It then ends like a normal success.
        if (CountMine() > known && name == data.name) CallbackSubmit();
    };
    // The options are in minutes and the request takes seconds: 30 becomes 1800. The start is
    // relative, so time spent on the form doesn't shorten the registration.
    const int secondsUntilStart = GetNumber(*selectRegisterTime) * 60;
    const int length = GetNumber(*selectLength) * 60;
    change.Send({StoreActions::Tour_Create(data, secondsUntilStart, length)},
                {this, &TournamentCreateView::CallbackSubmit},
                {.reread = &StoreActions::Tour_GetListByPlayer, .onFailed = {this, onFailed}});
}

// Runs after a normal success, and also from onFailed if the tournament turns out to exist.
void TournamentCreateView::CallbackSubmit() {
    static constexpr LocText::Text done{"locid.tour.form.done", "Create Tournament Success"};
    ToastHelper::Show(done());
    // The host has paid for the prize, so the balances in the store are out of date.
    GameServerAPI::Dispatch(StoreActions::GetCurrencies());
    Hide();
}
