#pragma once

#include "models/economy/MailsData.h"
#include "ui/framework/BaseUIView.h"

#include <memory>
#include <string>
#include <vector>

class EntryList;
class MailView;
class ScrollView;

/// The player's mails, newest first, and the one that is open.
class MailBoxView : public BaseUIView {
public:
    /// Loads new mails. Called by the layout and the F5 key.
    void OnRefresh() override;

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const Any& data) override;
    void OnFrame() override;

private:
    friend Reflection;

    void Setup();
    /// Opens a mail, and marks it as read on the server.
    void Open(const std::string& id);
    void ShowCurrent();
    /// Opens the mail below (1) or above (-1) the current one, if there is one.
    void OpenNeighbour(int step);
    /// Returns -1 if the open mail no longer exists.
    int FindCurrentIndex() const;

    Ref<EntryList> list;
    Ref<MailView> detailView;
    /// Scrolls the text of the open mail.
    Ref<ScrollView> paper;

    std::shared_ptr<const MailsData> shownData;
    std::vector<const MailItem*> mails; ///< the mails of `shownData`, sorted
    std::string currentId;
};
