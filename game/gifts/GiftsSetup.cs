/*
 * Hands the same run to each gift's setup in turn, so a setup that throws keeps the later ones
 * from registering.
 */
namespace Wemble.Gifts;

/// <summary>Registers all gifts. Each has its own setup.</summary>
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
