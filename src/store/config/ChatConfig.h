/*
 * Groups the settings of the chat with the values that apply unless the remote configuration has
 * others. It is plain data without logic, so a switch or limit takes effect only where other code
 * reads it.
 */
#pragma once

#include <string>
#include <vector>

/// Features and appearance of the guild chat
struct ChatConfig {
    int messageLimit = 512; ///< characters
    int pageSize = 50;
    int preloadBefore = 10;
    int buttonGoDownNumber = 20;
    int maxTagSuggestions = 20;

    bool featureReply = true;
    bool featurePin = false;
    bool featureSave = true;
    bool featureLastSeen = true;
    bool featureMute = true;
    bool featureTag = true;
    bool linkClickable = true;
    bool selectTagByKeys = false;
    bool showAllStickers = false;

    bool richText = true;
    bool inputRichText = false;
    bool removeAllHtmlTags = true;
    bool localTime = true;
    bool hashNameColor = false;
    // The default colours show two notations, a hex code here and a colour name below.
    std::string colorLink = "#0077ff";
    std::string colorTag = "black";

    bool toastConnection = true;
    bool toastNewMessage = true;
    std::vector<std::string> muteRoles = {"intern"};

    // For developers
    bool fakeServer = false;
    bool debugIndex = false;
};
