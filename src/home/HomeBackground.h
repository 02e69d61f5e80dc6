#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"

#include <string>

class AspectFitter;
class Image;
struct UserTier;

/// The seasonal parts of the home screen: the badge of the player's tier and, if the remote configuration
/// names one, a background picture that replaces the default landscape.
class HomeBackground : public Component {
public:
    void FillData(const UserTier& entry);

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void ShowTier();
    Task<> LoadBackground(std::string address);

    /// Inactive until the picture is loaded.
    Ref<Image> bgImage;
    Ref<AspectFitter> bgFitter;
    Ref<Image> iconTier;
};
