namespace Wemble.Gifts;

/// <summary>Makes this room's scenes, dialogs and services known to the run, and plugs them in.</summary>
static class GiftsSetup
{
    public static void Register(Run run)
    {
        DailyRewardSetup.Register(run);
        GiftCodeSetup.Register(run);
        InstaHeartSetup.Register(run);
        PiggyBankSetup.Register(run);
        PushSetup.Register(run);
        TicketsSetup.Register(run);
        TvSetup.Register(run);
        WelcomeBackSetup.Register(run);
    }
}
