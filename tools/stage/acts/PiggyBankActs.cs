using Wemble.Gifts;
using Wemble.Host;

namespace Wemble.Stage;

static class PiggyBankActs
{
    [SwitchOn]
    static void Bank(Run run)
    {
        var bank = run.Get<PiggyBankLogic>();
        (bank.IsActive, bank.MaxCapacity, bank.LevelCountMustPass) = (true, 3000, 5);
    }
}
