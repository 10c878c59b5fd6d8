using Wemble.Level;
using Wemble.Meta;

namespace Wemble.Gifts;

static class PiggyBankSetup
{
    const FeaturesType Me = FeaturesType.PiggyBank;

    static PiggyBankLogic Bank => Run.Current.Get<PiggyBankLogic>();

    public static void Register(Run run)
    {
        var templates = run.Get<Templates>();
        foreach (string path in (string[])[PiggyBankPopup.Path, "popups/piggy-bank-new", "popups/piggy-bank-full"]) templates.Register<PiggyBankPopup>(path);
        templates.Register<PiggyBankInfoPopup>(PiggyBankInfoPopup.Path);
        run.Get<MapSockets>().Entered.Add(Me, EnterMap);
        run.Get<MapSockets>().OfferIcons.Add(Me, () => PiggyBankIcon.Make(Bank));
        run.Get<Shop.ShopSockets>().Sellers.Add(Me, new(PiggyBankSeller.Kind, PiggyBankSeller.Settle));
        run.Get<LevelScene>().Built += JoinLevel;
        run.Get<DebugSockets>().Options.Add(Me, new PiggyBankOptions(run.Get<PiggyBankLogic>()));
    }

    static void EnterMap()
    {
        Bank.CheckAndStartState();
        Bank.CheckForShowPopup();
    }

    static void JoinLevel(LevelParts parts)
    {
        if (PiggyBankPrefs.IsActive) Bank.CheckAndStartState();
        // The steps go by what the win found: the win that fills the bank has its step too.
        int? before = null;
        parts.Stakes.Won.Add(Me, () => before = Bank.AddWin());
        parts.Stakes.WinSteps.Add(Me, () => before == null ? null : new PiggyBankTutorialStep());
        parts.Stakes.WinSteps.Add(Me, () => before is { } coins ? new PiggyBankStep(coins) : null);
    }
}
