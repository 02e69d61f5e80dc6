#pragma once

#include "ui/framework/BGData.h"
#include "ui/framework/BaseLayerView.h"

/// The layer of backgrounds. It lies right under the layer whose view asked for the present one.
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
