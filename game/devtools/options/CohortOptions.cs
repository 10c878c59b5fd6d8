using System.ComponentModel;

namespace Wemble.DevTools;

[Category("Cohort")]
sealed class CohortOptions
{
    const string Does = "From the next start on, the offline group of this name counts over the server's.";

    [Option(Does)] public void AA() => Choose(nameof(AA));
    [Option(Does)] public void BB() => Choose(nameof(BB));
    [Option(Does)] public void CC() => Choose(nameof(CC));
    [Option(Does)] public void DD() => Choose(nameof(DD));
    [Option(Does)] public void EE() => Choose(nameof(EE));
    [Option(Does)] public void FF() => Choose(nameof(FF));
    [Option(Does)] public void GG() => Choose(nameof(GG));
    [Option(Does)] public void HH() => Choose(nameof(HH));
    [Option(Does)] public void II() => Choose(nameof(II));
    [Option(Does)] public void JJ() => Choose(nameof(JJ));
    [Option(Does)] public void KK() => Choose(nameof(KK));
    [Option(Does)] public void LL() => Choose(nameof(LL));
    [Option(Does)] public void MM() => Choose(nameof(MM));
    [Option(Does)] public void NN() => Choose(nameof(NN));
    [Option(Does)] public void OO() => Choose(nameof(OO));
    [Option(Does)] public void PP() => Choose(nameof(PP));
    [Option(Does)] public void QQ() => Choose(nameof(QQ));
    [Option(Does)] public void RR() => Choose(nameof(RR));
    [Option(Does)] public void SS() => Choose(nameof(SS));

    [Option("Only the server's group counts again.")]
    public void Clear_Cohort() => Choose(null);

    internal static void Choose(string? name) => (ABTestShopCohortManager.HasCustomCohortData, ABTestShopCohortManager.CurrentCohort) = (name != null, name);
}
