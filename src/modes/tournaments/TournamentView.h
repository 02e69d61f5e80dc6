#pragma once

#include "models/modes/TournamentsData.h"
#include "modes/tournaments/TournamentRegistration.h"
#include "ui/framework/BaseUIView.h"

#include <vector>

class BaseGuildView;
class Button;
class CurrencyView;
class Label;
class SchemaLine;
class TimeLeft;

/// A tournament that a player made: its prize, its rules, and the time until it begins or ends. The hub has
/// cards of it, and the page of one derives from this; each shows as much as there is room for.
class TournamentView : public BaseUIView {
public:
    using Tour = TournamentsData::Tour;

    void Setup(const Tour& tournament);

    // For layouts
    /// Opens its page.
    void OnClick();
    void OnClickRegister();
    /// Lets its host make another one like it.
    void OnClickClone();

protected:
    void OnCreated() override;
    /// It has begun or ended.
    virtual void Refresh() { Setup(data); }

    Tour data;

private:
    friend Reflection;

    void ShowRules();
    void ShowShares();
    void ShowHost(const std::string& name);
    void ShowGuild();
    void ShowTime();

    Ref<SceneObject> bgNormal;
    Ref<SceneObject> bgJoined;
    Ref<Label> tmpName;
    Ref<Label> tmpDescription;
    Ref<Label> tmpHost;
    Ref<TimeLeft> timer;
    Ref<Label> tmpLength;
    Ref<Label> tmpCapacity;
    Ref<Label> tmpMaxBattles;
    Ref<Label> tmpType;
    Ref<Label> tmpSchema;
    Ref<Label> tmpEloRange;
    Ref<Label> tmpArtifact;
    Ref<Label> tmpCardLv2;
    Ref<CurrencyView> rewardView;
    Ref<SchemaLine> schemaTemplate;
    std::vector<Ref<SchemaLine>> schemaViews;
    Ref<BaseGuildView> guildView;
    Ref<Button> buttonClone;

    TournamentRegistration registration;
};
