/*
 * Changes what the next start uses to find the player's cohort, in three ways: a new device ID, a
 * local cohort named through CohortOptions.Choose, or the ID of another player. The options only
 * store values in ABTestRepository and ABTestShopCohortManager. Clear_Shop_ABTest drops the local
 * name, but not a player ID that AskForCohortOf stored.
 */
using System.ComponentModel;

namespace Wemble.DevTools;

/// <summary>
/// Options that change the player's cohort. The server chooses it by the player's ID, so some of them change the ID that the game sends.
/// </summary>
[Category("Ab Test")]
sealed class AbTestOptions(Run run)
{
    [Option("Makes up a new device ID. At the next start, the server assigns a new cohort.")]
    public void GenerateRandomDeviceId()
    {
        // The upper bound of Next is exclusive, so this gives 100 to 999: three digits without
        // padding. Draws of 4, 123, 456 and 789 make an ID that starts with DEVICE_ID_4d123f456f
        // and ends in 789.
        int DrawThreeDigits() => run.VisualRandom.Next(100, 1000);
        int firstDigit = run.VisualRandom.Next(1, 10);
        ABTestRepository.SaveAdvertisementId(
            $"DEVICE_ID_{firstDigit}d{DrawThreeDigits()}f{DrawThreeDigits()}f5eed0fa11ca75ba2aa70{DrawThreeDigits()}");
        // The stored cohort was assigned to the old ID, so it must not outlive it.
        ABTestRepository.DeleteCohort();
    }

    [Option("Uses the sample replies in the content folder instead of the server's replies.")]
    public void Load_Cohort_From_Local() => ABTestRepository.IsLoadFromJson = true;

    [Option("Uses the server's replies again.")]
    public void Load_From_Server() => ABTestRepository.IsLoadFromJson = false;

    [Option("Uses the local cohort C from the next start on.")]
    public void Shop_C() => CohortOptions.Choose("C");

    [Option("Uses the local cohort D from the next start on.")]
    public void Shop_D() => CohortOptions.Choose("D");

    [Option("Uses the local cohort E from the next start on.")]
    public void Shop_E() => CohortOptions.Choose("E");

    [Option("Uses only the server's cohort again.")]
    public void Clear_Shop_ABTest() => CohortOptions.Choose(null);

    [Option("At the next start, asks the server for the cohort of player 0002.")]
    public void Cohort_JJ() => AskForCohortOf("0002");

    [Option("At the next start, asks the server for the cohort of player 0003.")]
    public void Cohort_KK() => AskForCohortOf("0003");

    [Option("At the next start, asks the server for the cohort of player 0004.")]
    public void Cohort_LL() => AskForCohortOf("0004");

    static void AskForCohortOf(string playerId)
    {
        // The flag and the ID belong together, so set both here.
        ABTestShopCohortManager.HasUserInCohort = true;
        ABTestShopCohortManager.UserCohortId = playerId;
    }
}
