#pragma once

#include "ui/framework/BGData.h"
#include "ui/framework/BaseLayerView.h"

/// The layer of backgrounds. It is drawn right below the layer whose view requested the current one.
class BGLayerView : public BaseLayerView {
public:
    void ShowBackground(const BGData& background, LayerType requester);
    void HideBackground();

protected:
    BaseUIView* CreateView(const std::string& viewName) override;

private:
    void SetSortingOrder(LayerType requester);

    BGData shown;
};
