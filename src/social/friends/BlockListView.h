#pragma once

#include "ui/framework/BaseUIView.h"

class EntryList;
class Label;

/// The list of blocked players, where they can be unblocked.
class BlockListView : public BaseUIView {
protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const Any& data) override;
    void OnRefresh() override;

private:
    friend Reflection;

    void Show();

    Ref<Label> textTotal;
    Ref<EntryList> list;
};
