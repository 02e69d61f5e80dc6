#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"

#include <string>

class AspectFitter;
class Image;
struct UserTier;

/// What the season brings to the home: the badge of the player's tier, and a picture in place of the usual
/// landscape when the remote configuration names one.
class HomeBackground : public Component {
public:
    void FillData(const UserTier& entry);

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void ShowTier();
    Task<> LoadBackground(std::string address);

    /// Switched off until its picture has come.
    Ref<Image> bgImage;
    Ref<AspectFitter> bgFitter;
    Ref<Image> iconTier;
};
