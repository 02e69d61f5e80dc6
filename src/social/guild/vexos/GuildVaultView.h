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

/// The guild's vault: the Vexos that members lend to one another, and those that the guild gave to the
/// player. Here he borrows, keeps one longer and takes his own back; buttons lead to where he lends, and to
/// the guild's own Vexos.
class GuildVaultView : public BaseUIView {
public:
    // For the layout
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
    /// What is borrowed costs the same each time.
    GuildVexoConfirmData CreatePaidQuestion(const GuildVexo& vexo, const LocText::Text& success);
    void SendChange(const ActionPtr& action, const LocText::Text& success);

    Ref<Label> textDelegation;
    Ref<CurrencyView> borrowCost;
    Ref<GuildVexosView> availableListView;
    Ref<GuildVexosView> myLendingListView;
    Ref<GuildVexosView> myBorrowingListView;
    Ref<GuildVexosView> myAssignedListView;

    // What lists say that have nothing to show.
    LoadingScrollerMode poolMode = LoadingScrollerMode::Loading;
    LoadingScrollerMode assignedMode = LoadingScrollerMode::Loading;
    GuildChange change;
};
