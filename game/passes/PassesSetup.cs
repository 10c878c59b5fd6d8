namespace Wemble.Passes;

/// <summary>Makes this room's scenes, dialogs and services known to the run, and plugs them in.</summary>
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
