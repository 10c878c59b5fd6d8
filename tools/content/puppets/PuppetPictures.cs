using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>Says for each part, skin and look which picture is shown, and has each drawn once.</summary>
sealed class PuppetPictures(PuppetScript puppet, string group, string file)
{
    const int Plain = 0, None = 1;

    readonly Dictionary<(string Svg, string Swatch), short> numbers = [];

    public List<PictureJob> Jobs { get; } = [];

    public PuppetPart[] Parts() =>
    [
        .. puppet.Sheet.Parts.Select(part =>
        {
            int bone = puppet.Bones.FindIndex(b => b.Parts.Contains(part));
            return new PuppetPart((short)bone, [.. from skin in puppet.Skins from look in Enumerable.Range(0, puppet.Looks.Count) select Shown(part, bone, skin, look)]);
        }),
    ];

    short Shown(DrawnPart part, int bone, ScriptSkin skin, int look)
    {
        if (look == Plain) look = skin.Looks.GetValueOrDefault(bone, Plain);
        if (look == None) return -1;
        string name = puppet.Looks[look];
        string[] wanted = skin.Name.Length == 0 ? [name] : [name.Length > 0 ? $"{name}.{skin.Name}" : skin.Name, name];
        foreach (string one in wanted)
            if (part.Looks.TryGetValue(one, out string? svg)) return Number(part, one, svg, skin.Swatch);
        // A look that is a whole picture shows what it draws and no more; else the part keeps its plain one.
        if (wanted.Any(puppet.Sheet.IsWhole) || !part.Looks.TryGetValue("", out string? plain)) return -1;
        return Number(part, "", plain, skin.Swatch);
    }

    short Number(DrawnPart part, string look, string svg, string swatch)
    {
        if (!svg.Contains("var(--")) swatch = "";
        if (numbers.TryGetValue((svg, swatch), out short number)) return number;
        string name = $"{puppet.Name}#{part.Name}{(look.Length > 0 ? "." : "")}{look}{(swatch.Length > 0 ? "@" : "")}{swatch}";
        Jobs.Add(new(name, group, svg, file) { Swatch = swatch });
        return numbers[(svg, swatch)] = (short)(Jobs.Count - 1);
    }
}
