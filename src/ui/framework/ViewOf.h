#pragma once

#include "app/kit/Payload.h"
#include "ui/framework/BaseUIView.h"

/// A view that is opened with a record:
///
///     class ProfileDialog : public ViewOf<ProfileViewData> {
///         void OnBeforeShow(const ProfileViewData& data) override { … }
///     };
///     UIManager::Instance()->Show(ViewNames::Profile, {.initData = ProfileViewData{userId}});
///
/// Opened without one it gets an empty record. Any other type is an error in the log.
template <class Data>
class ViewOf : public BaseUIView {
protected:
    virtual void OnBeforeShow(const Data& data) = 0;

private:
    void OnBeforeShow(const Any& data) final {
        OnBeforeShow(ReadPayload<Data>(data, "The view " + GetViewProperty().Name));
    }
};
