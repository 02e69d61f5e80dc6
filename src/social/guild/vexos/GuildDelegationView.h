#pragma once

#include "social/guild/GuildChange.h"
#include "ui/framework/BaseUIView.h"
#include "ui/loading/BaseLoadingScroller.h"

class Button;
class GuildVexosView;
class Label;
struct GuildVexo;

/// The Vexos that the guild can assign to its members. Leaders assign them and take them back, members can
/// ask for them, and recruits can only look.
class GuildDelegationView : public BaseUIView {
public:
    // Called by the layout
    void OnSubmit();
    void OnRefresh() override;

protected:
    void OnCreated() override;
    void OnFirstFrame() override;
    void OnShown() override;

private:
    friend Reflection;

    void LoadVexos(bool isForced = false);
    void FillData();
    void OnSelectChanged();
    void OnClickVexo(const GuildVexo& vexo);
    void Revoke(int vexoId);

    Ref<GuildVexosView> vexos;
    Ref<Button> buttonSubmit;
    Ref<Label> tmpSubmit;
    Ref<Label> tmpSelectingVexos;

    LoadingScrollerMode mode = LoadingScrollerMode::Loading;
    GuildChange change;
};
