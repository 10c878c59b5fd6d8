/*
 * Lets a developer pick a local cohort by the name of an option. Each option hands its own method
 * name to Choose, which stores it for the next start. AbTestOptions calls Choose too, so both
 * groups write the same two values and the last choice wins.
 */
using System.ComponentModel;

namespace Wemble.DevTools;

[Category("Cohort")]
sealed class CohortOptions
{
    /// <summary>
    /// Attribute arguments must be constants, so the shared text is a const.
    /// </summary>
    const string Description = "Uses the local cohort with this name from the next start on, instead of the server's.";

    /// <summary>
    /// Because of nameof, renaming one of these methods also changes the cohort name that is
    /// stored.
    /// </summary>
    [Option(Description)] public void AA() => Choose(nameof(AA));
    [Option(Description)] public void BB() => Choose(nameof(BB));
    [Option(Description)] public void CC() => Choose(nameof(CC));
    [Option(Description)] public void DD() => Choose(nameof(DD));
    [Option(Description)] public void EE() => Choose(nameof(EE));
    [Option(Description)] public void FF() => Choose(nameof(FF));
    [Option(Description)] public void GG() => Choose(nameof(GG));
    [Option(Description)] public void HH() => Choose(nameof(HH));
    [Option(Description)] public void II() => Choose(nameof(II));
    [Option(Description)] public void JJ() => Choose(nameof(JJ));
    [Option(Description)] public void KK() => Choose(nameof(KK));
    [Option(Description)] public void LL() => Choose(nameof(LL));
    [Option(Description)] public void MM() => Choose(nameof(MM));
    [Option(Description)] public void NN() => Choose(nameof(NN));
    [Option(Description)] public void OO() => Choose(nameof(OO));
    [Option(Description)] public void PP() => Choose(nameof(PP));
    [Option(Description)] public void QQ() => Choose(nameof(QQ));
    [Option(Description)] public void RR() => Choose(nameof(RR));
    [Option(Description)] public void SS() => Choose(nameof(SS));

    [Option("Uses only the server's cohort again.")]
    public void Clear_Cohort() => Choose(null);

    /// <summary>From the next start on, applies the configuration that content/data/Cohort/Config.json has for this cohort.</summary>
    /// <param name="name">Null returns to the server's cohort.</param>
    internal static void Choose(string? name)
    {
        // The flag is derived from the name, so the two can't disagree: "C" stores true and "C",
        // null stores false and null.
        ABTestShopCohortManager.HasCustomCohortData = name != null;
        ABTestShopCohortManager.CurrentCohort = name;
    }
}
