// The page with other games. There are none: it closes at once.
#include "Engine/Core/Log.h"
#include "Host/MoreGamesService.h"

namespace
{
class LocalMoreGames : public MoreGamesService
{
public:
    bool create(const std::string&, const std::string&, const BackendData&) override { return true; }
    void displayMoreGames(const std::string& module) override
    {
        LogInfo("Page with other games");
        Answer(module, 0);
    }
} sMoreGames;

const PhoneService::Provider<MoreGamesService> provider(sMoreGames);
}
