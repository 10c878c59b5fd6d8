using Wemble.Level;
using Wemble.Meta;

namespace Wemble.Gifts;

static class PiggyBankSetup
{
    const FeaturesType ThisFeature = FeaturesType.PiggyBank;

    static PiggyBankLogic Bank => Run.Current.Get<PiggyBankLogic>();

    public static void Register(Run run)
    {
        var templates = run.Get<Templates>();

        // The greetings for a new and for a full piggy bank open the same dialog.
        templates.Register<PiggyBankPopup>(PiggyBankPopup.Path);
        templates.Register<PiggyBankPopup>("popups/piggy-bank-new");
        templates.Register<PiggyBankPopup>("popups/piggy-bank-full");
        templates.Register<PiggyBankInfoPopup>(PiggyBankInfoPopup.Path);
        run.Get<MapSockets>().Entered.Add(ThisFeature, EnterMap);
        run.Get<MapSockets>().StartIcons.Add(ThisFeature, () => PiggyBankIcon.Make(Bank));
        run.Get<Shop.ShopSockets>().Sellers.Add(ThisFeature, new(PiggyBankSeller.Seller, PiggyBankSeller.Settle));
        run.Get<LevelScene>().Built += ConnectToLevel;
        run.Get<DebugSockets>().Options.Add(ThisFeature, new PiggyBankOptions(run.Get<PiggyBankLogic>()));
    }

    static void EnterMap()
    {
        Bank.CheckAndStartState();
        Bank.CheckForShowPopup();
    }

    static void ConnectToLevel(LevelParts parts)
    {
        if (PiggyBankPrefs.IsActive) Bank.CheckAndStartState();  // empties the piggy bank if its countdown is over

        // AddWin returns how many coins were in the piggy bank before the win, or null if the win has added none.
        int? coinsBefore = null;
        var sockets = parts.AttemptSockets;
        sockets.Won.Add(ThisFeature, () => coinsBefore = Bank.AddWin());
        sockets.WinSteps.Add(ThisFeature, () => coinsBefore == null ? null : new PiggyBankTutorialStep());  // appears only once
        sockets.WinSteps.Add(ThisFeature, () => coinsBefore == null ? null : new PiggyBankStep(coinsBefore.Value));
    }
}
