#pragma once

#include "social/guild/vexos/GuildVexoConfirmData.h"
#include "ui/framework/ViewOf.h"

#include <vector>

class GuildVexoView;
class Label;
class PriceView;
class TimeLeft;

/// A question about some of the guild's Vexos: to borrow them, to keep them, to take them back. Whoever asks
/// does it. It closes by itself when a Vexo isn't any more what the question was about.
class GuildVexoConfirmDialog : public ViewOf<GuildVexoConfirmData> {
public:
    // For the layout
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
    // Each with what is around it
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
