using SkiaSharp;

namespace Wemble.Host;

/// <summary>The typeface of each hand, from the font packages that the content builder restores.</summary>
sealed class Typefaces(Run run) : IDisposable
{
    readonly SKTypeface?[] known = new SKTypeface?[2];

    public SKTypeface Of(Face face) => known[(int)face] ??= Load(face);

    SKTypeface Load(Face face)
    {
        string file = face == Face.Display ? "lalezar/Lalezar_400Regular.ttf" : "vazirmatn/900Black/Vazirmatn_900Black.ttf";
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            string path = Path.Combine(folder.FullName, "content/node_modules/@expo-google-fonts", file);
            if (File.Exists(path)) return SKTypeface.FromFile(path);
        }
        run.Note($"The font {Path.GetFileName(file)} is missing; the system's own is used.");
        return SKTypeface.CreateDefault();
    }

    public void Dispose()
    {
        foreach (var typeface in known) typeface?.Dispose();
    }
}
