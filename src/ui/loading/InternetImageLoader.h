#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"

#include <string>

class RawImage;

/// Shows a picture from the web. Layouts can set its address:
///
///     <raw-image id="poster" type="InternetImageLoader" image-url="https://…" target-image="poster"/>
class InternetImageLoader : public Component {
public:
    /// Loads another picture. If an earlier one arrives later, it is ignored.
    void StartDownload(const std::string& address);

    Ref<RawImage> targetImage;

protected:
    void OnEnabled() override;

private:
    friend Reflection;

    Task<> Download(std::string address);

    std::string imageUrl;
};
