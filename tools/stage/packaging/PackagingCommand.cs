using System.Text.Json;
using System.Text.RegularExpressions;
using Wemble.Shop;

namespace Wemble.Stage;

/// <summary><c>stage packaging</c>: small tools for publishing the game.</summary>
static partial class PackagingCommand
{
    public static int Run(Options options)
    {
        switch (options.Words.ToArray())
        {
            case ["manifest", var file]:
                Console.Write(AndroidManifestParser.RegenerateAndroidManifest(AndroidManifestParser.ParseAndroidManifest(file)));
                return 0;
            case ["launcher", var file, .. var settings]:
                Console.WriteLine(FillInLauncherTemplate(file, settings));
                return 0;
            case ["products", var file]:
                CreateJsonList(options, file);
                return 0;
            default:
                return Program.Fail("What? stage packaging manifest FILE | launcher FILE [KEY=VALUE..] | products FILE.txt --part KEY");
        }
    }

    /// <summary>Adds settings (KEY=VALUE) to the manifest placeholders in the Gradle script of an Android build.</summary>
    /// <returns>The new text of the script. The file stays as it is.</returns>
    static string FillInLauncherTemplate(string file, string[] settings)
    {
        if (LauncherTemplateParser.GetDefaultConfigSection(File.ReadAllText(file)) == null)
            throw new FormatException($"{file} has no 'defaultConfig {{ }}', where the settings belong.");
        var parser = new LauncherTemplateParser(file);
        foreach (string setting in settings)
        {
            var pair = Setting().Match(setting);
            if (!pair.Success) throw new FormatException($"'{setting}' can't be set: write KEY=VALUE, without quotation marks in it.");
            parser.GetManifestPlaceHolders()[pair.Groups[1].Value] = pair.Groups[2].Value;
        }
        return parser.RegenerateLauncher();
    }

    [GeneratedRegex("""^([^\s=:,"]+)=([^"\r\n]*)$""")] private static partial Regex Setting();

    /// <summary>Writes the shop's built-in products into a file, in the form in which a server sends them.</summary>
    static void CreateJsonList(Options options, string file)
    {
        // Only replaces a file that this command has written before.
        const string startOfProducts = "\":[{\"id\":";
        if (File.Exists(file) && !File.ReadAllText(file).Contains(startOfProducts, StringComparison.Ordinal))
            throw new FormatException($"{file} is no list of products: name a new file.");
        using var run = options.NewRun();
        using var here = run.Enter();
        Game.Prepare(run);
        var key = JsonEncodedText.Encode(options.Text("part", "shop_items_v2"));
        string products = StoredJson.Write(Catalogue.BuiltInProducts());
        Sources.Write(file, "{ " + $"\"{key}\":{products}" + "}");
        Console.WriteLine(Path.GetFullPath(file));
    }
}
