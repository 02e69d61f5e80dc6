#pragma once

#include "store/StoreAction.h"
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
    void OnRead(const ActionPtr& action);

    Ref<Label> textTotal;
    Ref<EntryList> list;
    bool isReading = false;
};
