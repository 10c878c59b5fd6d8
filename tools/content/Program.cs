using System.Globalization;

namespace Wemble.ContentBuilder;

static class Program
{
    /// <summary>Steps in their order: what wants pictures drawn comes before the pictures.</summary>
    static IBuildStep[] Steps() =>
    [
        new TextStep(),
    ];

    static int Main(string[] args)
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        if (args is ["terms", var texts, var target])
        {
            TermsSource.Write(texts, target);
            return 0;
        }
        string content = Path.GetFullPath(args[0]);
        var shop = new Workshop(content, Path.Combine(content, ".built"));
        foreach (var step in Steps()) step.Build(shop);
        foreach (string mistake in shop.Mistakes) Console.Error.WriteLine(Path.Combine(content, mistake));
        return shop.Mistakes.Count == 0 ? 0 : 1;
    }
}
