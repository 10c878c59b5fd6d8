namespace Wemble.Passes;

/// <summary>Registers the dialogs of the passes and offers, and adds their callbacks to the map, the levels and the shop.</summary>
static class PassesSetup
{
    public static void Register(Run run)
    {
        run.Get<Templates>().Register<SeasonPassRewardItemPopup>(SeasonPassRewardItemPopup.Path);
        MiniSeasonPassSetup.Register(run);
        OlderOfferSetup.Register(run);
        ProgressiveOfferSetup.Register(run);
        SeasonPassSetup.Register(run);
    }
}
