#pragma once

#include "localization/LocText.h"
#include "social/guild/GuildChange.h"
#include "ui/framework/BaseUIView.h"
#include "ui/loading/BaseLoadingScroller.h"

class CurrencyView;
class GuildVexosView;
class Label;
struct GuildVexo;
struct GuildVexoConfirmData;

/// The guild's vault: the Vexos that members lend to each other, and those that the guild has assigned to the
/// player. Players borrow Vexos here, extend the loan, and take back their own. Buttons open the views for
/// lending Vexos and for the guild's own ones.
class GuildVaultView : public BaseUIView {
public:
    // Called by the layout
    void OnRefresh() override;
    void OnClickRegisterVexos();
    void OnClickDelegation();

protected:
    void OnCreated() override;
    void OnFirstFrame() override;
    void OnShown() override;

private:
    friend Reflection;

    void LoadVexos(bool isForced = false);
    void OnPoolLoaded();
    void OnDelegatedLoaded();
    void Setup();
    void SetupDelegation();

    void OnClickVexo(const GuildVexo& vexo);
    void BorrowVexo(const GuildVexo& vexo);
    void RenewVexo(const GuildVexo& vexo);
    void StopLendingVexos(const GuildVexo& vexo);
    /// Creates a question with the price of borrowing, which is also that of extending the loan. The caller
    /// adds the texts.
    GuildVexoConfirmData CreatePaidQuestion(const GuildVexo& vexo, const LocText::Text& success);
    void SendChange(const ActionPtr& action, const LocText::Text& success);

    Ref<Label> textDelegation;
    Ref<CurrencyView> borrowCost;
    Ref<GuildVexosView> availableListView;
    Ref<GuildVexosView> myLendingListView;
    Ref<GuildVexosView> myBorrowingListView;
    Ref<GuildVexosView> myAssignedListView;

    // What empty lists show: a loading circle, an error, or that there's nothing.
    LoadingScrollerMode poolMode = LoadingScrollerMode::Loading;
    LoadingScrollerMode assignedMode = LoadingScrollerMode::Loading;
    GuildChange change;
};
