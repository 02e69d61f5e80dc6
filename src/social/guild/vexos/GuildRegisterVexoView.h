#pragma once

#include "social/guild/GuildChange.h"
#include "ui/framework/BaseUIView.h"

class Button;
class GuildVexosView;
class Label;

/// Where the player picks Vexos to lend to the guild.
class GuildRegisterVexoView : public BaseUIView {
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

    void Refresh();
    void OnSelectChanged();
    void OnLent(const ActionPtr& action);

    Ref<GuildVexosView> vexos;
    Ref<Button> buttonRegister;
    Ref<Label> tmpSelectingVexos;
    GuildChange change;
};
