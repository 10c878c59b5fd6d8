using Wemble.Foundation;
using Wemble.Host;
using Wemble.Level;

namespace Wemble.Gifts;

static class PiggyBankSetup
{
    const FeaturesType Me = FeaturesType.PiggyBank;

    public static void Register(Run run) => run.Get<LevelScene>().Built += JoinLevel;

    static void JoinLevel(LevelParts parts)
    {
        var bank = Run.Current.Get<PiggyBankLogic>();
        parts.Stakes.WinSteps.Add(Me, () => new PiggyBankTutorialStep(bank));
        parts.Stakes.WinSteps.Add(Me, () => new PiggyBankStep(bank));
    }
}
