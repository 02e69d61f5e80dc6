#pragma once

#include "engine/core/Component.h"

#include <string>
#include <string_view>
#include <vector>

class Image;
class Label;

/// A player's tier in the current season: its badge and name. Requests the tier if it's unknown or outdated.
///
///     <row id="tierView" type="UserTierView"> <image id="iconTier" …/> <label id="textName" …/> </row>
class UserTierView : public Component {
public:
    void Setup(const std::string& player);
    /// The name that players see for a tier such as "gold-2".
    static std::string GetName(std::string_view tier);
    /// Requests the tiers of these players together, except for those that are known and up to date.
    static void Fetch(std::vector<std::string> players);

    /// Whether Setup calls Fetch. Lists turn this off and call Fetch once for all their players.
    bool autoFetch = true;

protected:
    void OnCreated() override;

private:
    friend Reflection;
    void Fill();

    Ref<Image> iconTier;
    Ref<Label> textName;
    std::string address;
};
