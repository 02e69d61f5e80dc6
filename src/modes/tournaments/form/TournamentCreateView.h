/*
 * Declares a form that builds one Tournament in `data`, starting from a new one or from a copy.
 * Simple values have input fields, selectors and toggles in the form itself, while the reward
 * schemas, Elo range, reward and whitelist are chosen elsewhere and come back through the Callback
 * methods.
 */
#pragma once

#include "modes/tournaments/TournamentCreateViewData.h"
#include "ui/framework/ServerChange.h"
#include "ui/framework/ViewOf.h"

#include <string>
#include <vector>

class Button;
class EnumSelector;
class InputField;
class Label;
class PriceView;
class Toggle;
class CurrencyView;

/// The form for creating a tournament, from scratch or as a copy of another one:
///
///     UIManager::Instance()->Show(ViewNames::TournamentCreate,
///                                 {.initData = TournamentCreateViewData{*tournament}});
class TournamentCreateView : public ViewOf<TournamentCreateViewData> {
public:
    // Called by the layout
    void RefreshButtons();
    void OnTypeChanged();
    void OnClickRewardSchema();
    void OnClickEloRange();
    void OnClickReward();
    void OnClickWhitelist();
    void OnSubmit();

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const TournamentCreateViewData& opened) override;

private:
    friend Reflection;

    // Both return a Tournament by value and take no part in the form's state, so a copy can be
    // changed without touching its source.
    static Tournament MakeNew();
    static Tournament MakeCopy(const Tournament& source);

    void FillOptions();
    void ShowChoices();
    TourType GetChosenType() const;
    // This and the next two take the same parameters as the callbacks in SelectSchemaViewData,
    // SelectRangeViewData and SelectRewardViewData. Those run only if the host confirms, so a
    // cancelled choice never arrives here.
    void CallbackSchema(const std::vector<RewardSchema>& rows);
    void CallbackEloRange(int from, int to);
    void CallbackReward(const CurrencyAmount& reward);
    void CallbackWhitelist(const std::string& text);
    void CallbackSubmit();

    Ref<Label> title;
    Ref<InputField> inputName;
    Ref<InputField> inputDesc;
    Ref<InputField> inputPassword;
    Ref<EnumSelector> selectType;
    Ref<EnumSelector> selectCapacity;
    Ref<EnumSelector> selectRegisterTime;
    Ref<EnumSelector> selectLength;
    Ref<Toggle> toggleArtifact;
    Ref<EnumSelector> selectArtifactLevel;
    Ref<Toggle> toggleCardLv2;
    // Values that are chosen in separate views
    Ref<CurrencyView> rewardView;
    Ref<Label> tmpSchema;
    Ref<Label> tmpEloRange;
    Ref<Label> tmpWhitelist;

    Ref<PriceView> price;
    Ref<Label> tmpError;
    Ref<Button> buttonSubmit;

    Tournament data;
    ServerChange change;
};
