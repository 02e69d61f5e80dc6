#pragma once

#include "ui/framework/BaseUIView.h"

class EntryList;
class Label;

/// Whom the player has blocked, and how to make up again.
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
