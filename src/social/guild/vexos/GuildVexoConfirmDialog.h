#pragma once

#include "social/guild/vexos/GuildVexoConfirmData.h"
#include "ui/framework/ViewOf.h"

#include <vector>

class GuildVexoView;
class Label;
class PriceView;
class TimeLeft;

/// Asks the player to confirm something about Vexos in the guild's vault, such as borrowing them, and
/// calls the callbacks in its data. Closes by itself if one of the Vexos has left the vault, or changed
/// its status or borrower.
class GuildVexoConfirmDialog : public ViewOf<GuildVexoConfirmData> {
public:
    // Called by the layout
    void OnClickYes() { Answer(viewData.onYes); }
    void OnClickNo() { Answer(viewData.onNo); }
    void OnClickSubmit() { Answer(viewData.onSubmit); }

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const GuildVexoConfirmData& data) override;

private:
    friend Reflection;

    void Answer(Callback<> action);
    void CloseIfOutdated();

    Ref<Label> tmpTitle;
    Ref<Label> tmpMessage;
    // Hidden with their parents when empty
    Ref<Label> tmpWarning;
    Ref<Label> tmpYes;
    Ref<Label> tmpNo;
    Ref<Label> tmpSubmit;
    Ref<SceneObject> panelTimer;
    Ref<TimeLeft> tmpTimer;
    Ref<PriceView> priceView;
    std::vector<Ref<GuildVexoView>> vexoViews;

    GuildVexoConfirmData viewData;
};
