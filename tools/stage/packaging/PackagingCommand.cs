using Wemble.Shop;

namespace Wemble.Stage;

/// <summary>Small tools for who publishes the game.</summary>
static class PackagingCommand
{
    public static int Run(Options options)
    {
        switch (options.Words.ToArray())
        {
            case ["manifest", var file]:
                Console.Write(AndroidManifestParser.RegenerateAndroidManifest(AndroidManifestParser.ParseAndroidManifest(file)));
                return 0;
            case ["launcher", var file, .. var settings]:
                var parser = new LauncherTemplateParser(file);
                foreach (string[] setting in settings.Select(setting => setting.Split('=', 2))) parser.GetManifestPlaceHolders()[setting[0]] = setting[^1];
                Console.WriteLine(parser.RegenerateLauncher());
                return 0;
            case ["products", var file]:
                CreateJsonList(options, file);
                return 0;
            default:
                return Program.Fail("What? stage packaging manifest FILE | launcher FILE [KEY=VALUE..] | products FILE.txt --part KEY");
        }
    }

    /// <summary>The shop's products, in the form of a server's configuration.</summary>
    static void CreateJsonList(Options options, string file)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        Game.Prepare(run);
        File.WriteAllText(file, $"{{ \"{options.Text("part", "shop_items_v2")}\":{StoredJson.Write(Catalogue.Own())}}}");
        Console.WriteLine(Path.GetFullPath(file));
    }
}
