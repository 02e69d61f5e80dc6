#pragma once

#include "engine/core/Component.h"

#include <string>
#include <string_view>
#include <vector>

class Image;
class Label;

/// How a player stands in the season: the badge and the name of his tier. It asks for what isn't known or is
/// old.
///
///     <row id="tierView" type="UserTierView"> <image id="iconTier" …/> <label id="textName" …/> </row>
class UserTierView : public Component {
public:
    void Setup(const std::string& player);
    /// What players call a tier such as "gold-2".
    static std::string GetName(std::string_view tier);
    /// Asks for those of these players that aren't known or are old, all at once.
    static void Fetch(std::vector<std::string> players);

    /// Off in lists, which ask for all of their players at once.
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
