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

/// A player-made tournament: its prize, its rules, and the time until it starts or ends. Used for the cards
/// in the hub, and as the base of the tournament's page. Layouts may leave out most elements.
class TournamentView : public BaseUIView {
public:
    using Tour = TournamentsData::Tour;

    void Setup(const Tour& tournament);

    // Called by the layouts
    /// Opens the tournament's page.
    void OnClick();
    void OnClickRegister();
    /// Lets the host create another tournament like this one.
    void OnClickClone();

protected:
    void OnCreated() override;
    /// Called when the tournament starts or ends.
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
