#pragma once

#include "engine/core/Component.h"

#include <string>

class Image;
class Label;
struct UserTier;

/// How a player stands in the season: the badge and the name of his tier. It asks for what isn't known or is
/// old.
///
///     <row id="tierView" type="UserTierView"> <image id="iconTier" …/> <label id="textName" …/> </row>
class UserTierView : public Component {
public:
    void Setup(const std::string& player);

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
