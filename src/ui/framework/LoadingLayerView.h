#pragma once

#include "engine/core/Callback.h"
#include "ui/framework/BaseLayerView.h"

/// The layer of loading indicators. Each task that the player waits for has its own, with a tag.
class LoadingLayerView : public BaseLayerView {
public:
    BaseUIView* ShowLoading(const std::string& tag, double timeOutDuration,
                            Callback<BaseUIView*> onCompleteAction);
    /// Hides the latest indicator with this tag.
    void HideLoading(const std::string& tag);

    void OnHided(BaseUIView& view) override;

private:
    struct LoadingViewStackData {
        std::string tag;
        Ref<BaseUIView> view;
    };
    /// The latest comes first.
    std::vector<LoadingViewStackData> viewByTags;
};
