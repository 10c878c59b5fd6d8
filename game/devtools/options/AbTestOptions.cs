using System.ComponentModel;

namespace Wemble.DevTools;

[Category("Ab Test")]
sealed class AbTestOptions(Run run)
{
    [Option("The next start asks for its group as a new device.")]
    public void GenerateRandomDeviceId()
    {
        int Three() => run.VisualRandom.Next(100, 1000);
        ABTestRepository.SaveAdvertisementId($"DEVICE_ID_{run.VisualRandom.Next(1, 10)}d{Three()}f{Three()}f5eed0fa11ca75ba2aa70{Three()}");
        ABTestRepository.DeleteCohort();
    }

    [Option("The test replies in the content count in place of the server's.")]
    public void Load_Cohort_From_Local() => ABTestRepository.IsLoadFromJson = true;

    [Option("The server's reply counts again.")]
    public void Load_From_Server() => ABTestRepository.IsLoadFromJson = false;

    [Option("From the next start on, the offline group C counts.")]
    public void Shop_C() => CohortOptions.Choose("C");

    [Option("From the next start on, the offline group D counts.")]
    public void Shop_D() => CohortOptions.Choose("D");

    [Option("From the next start on, the offline group E counts.")]
    public void Shop_E() => CohortOptions.Choose("E");

    [Option("Only the server's group counts again.")]
    public void Clear_Shop_ABTest() => CohortOptions.Choose(null);

    [Option("The next start asks the server as player 0002.")]
    public void Cohort_JJ() => AskAs("0002");

    [Option("The next start asks the server as player 0003.")]
    public void Cohort_KK() => AskAs("0003");

    [Option("The next start asks the server as player 0004.")]
    public void Cohort_LL() => AskAs("0004");

    static void AskAs(string id) => (ABTestShopCohortManager.HasUserInCohort, ABTestShopCohortManager.UserCohortId) = (true, id);
}
