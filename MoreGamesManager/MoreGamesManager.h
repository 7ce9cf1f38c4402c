// MoreGamesManager.h
// Shows the maker's other games before this one begins, if there is such a page.
#pragma once

#include "CoreFramework/AbstractManager.h"
#include "MoreGamesManager/MoreGamesConnector.h"

namespace kzutil
{
class MoreGamesDelegate
{
public:
    virtual ~MoreGamesDelegate() = default;
    virtual void OnPlayButtonClicked(const std::string& moduleIdentifier) = 0;          // the player left the page
};

class MoreGamesManager : public kzinternal::AbstractManager<MoreGamesManager, kzinternal::MoreGamesConnector, MoreGamesDelegate>
{
public:
    using Delegate = MoreGamesDelegate;

    static void RegisterPlugin();
    void DisplayMoreGames(const std::string& moduleIdentifier = "");
    void OnNativeMessageReceived(int callbackMethod, const std::string& moduleIdentifier, const MessageArguments& messageArguments, const Bytes& binaryData) override;

protected:
    Module CreateDummyConnector(const std::string& moduleIdentifier) override;
};
}
