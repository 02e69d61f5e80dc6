#pragma once

#include "engine/core/Callback.h"
#include "ui/framework/BaseLayerView.h"

/// The layer of loading indicators: one for each time that somebody waits, told apart by tags.
class LoadingLayerView : public BaseLayerView {
public:
    BaseUIView* ShowLoading(const std::string& tag, double timeOutDuration,
                            Callback<BaseUIView*> onCompleteAction);
    /// The latest of that tag.
    void HideLoading(const std::string& tag);

    void OnHided(BaseUIView& view) override;

private:
    struct LoadingViewStackData {
        std::string tag;
        Ref<BaseUIView> view;
    };
    /// The latest first.
    std::vector<LoadingViewStackData> viewByTags;
};
