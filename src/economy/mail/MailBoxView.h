#pragma once

#include "models/economy/MailsData.h"
#include "ui/framework/BaseUIView.h"

#include <memory>
#include <string>
#include <vector>

class EntryList;
class MailView;
class ScrollView;

/// The player's letters, the newest first, and the one that he reads.
class MailBoxView : public BaseUIView {
public:
    /// For the layout and F5: looks for new ones.
    void OnRefresh() override;

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const Any& data) override;
    void OnFrame() override;

private:
    friend Reflection;

    void Setup();
    /// The player opens a letter, which the server hears of.
    void Open(const std::string& id);
    void ShowCurrent();
    /// To the letter below (1) or above (-1), if there is one.
    void OpenNeighbour(int step);
    /// -1 when it is gone.
    int FindCurrentIndex() const;

    Ref<EntryList> list;
    Ref<MailView> detailView;
    /// Moves what the letter says.
    Ref<ScrollView> paper;

    std::shared_ptr<const MailsData> shownData;
    std::vector<const MailItem*> mails; ///< Those of `shownData` in their order.
    std::string currentId;
};
