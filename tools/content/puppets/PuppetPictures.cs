using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>
/// Decides which picture each part of a puppet shows in each skin and look, and collects these pictures, so that they are rendered. A
/// picture that is needed several times is rendered once.
/// </summary>
/// <param name="group">The group of the pictures: see <see cref="PictureJob"/>.</param>
/// <param name="file">The puppet's file, for mistakes.</param>
sealed class PuppetPictures(PuppetScript puppet, string group, string file)
{
    const short Hidden = -1;

    /// <summary>The indexes in <see cref="Jobs"/> of the pictures that were added already.</summary>
    readonly Dictionary<(string Svg, string Swatch), short> knownPictures = [];

    /// <summary>The pictures to render. The parts refer to them by their indexes in this list.</summary>
    public List<PictureJob> Jobs { get; } = [];

    public PuppetPart[] MakeParts() => [.. puppet.Sheet.Parts.Select(MakePart)];

    /// <summary>Says which picture a part of the puppet shows in each skin and look.</summary>
    PuppetPart MakePart(DrawnPart part)
    {
        int bone = puppet.Bones.FindIndex(candidate => candidate.Parts.Contains(part));
        var pictures = new List<short>();
        foreach (var skin in puppet.Skins)
        {
            for (int look = 0; look < puppet.LookNames.Count; look++) pictures.Add(FindPicture(part, bone, skin, look));
        }
        return new((short)bone, [.. pictures]);
    }

    /// <summary>Returns the index of the picture in <see cref="Jobs"/>, or <see cref="Hidden"/>.</summary>
    short FindPicture(DrawnPart part, int bone, ScriptSkin skin, int look)
    {
        // A skin may replace the normal look of a bone.
        if (look == PuppetScript.NormalLook) look = skin.LookOfBone.GetValueOrDefault(bone, PuppetScript.NormalLook);
        if (look == PuppetScript.HiddenLook) return Hidden;

        string[] possibleLooks = LooksForSkin(puppet.LookNames[look], skin.Name);  // for example "open.red", then "open"
        foreach (string possibleLook in possibleLooks)
        {
            if (part.SvgByLook.TryGetValue(possibleLook, out string? svg)) return GetOrAddPicture(part, possibleLook, svg, skin.Swatch);
        }

        // The part isn't drawn in this look. If the whole puppet was drawn for the look, the part is missing there on purpose.
        if (possibleLooks.Any(puppet.Sheet.ShowsWholePuppet)) return Hidden;
        // Otherwise only other parts were drawn, such as closed eyes, and this part keeps its normal look.
        return part.SvgByLook.TryGetValue("", out string? normalSvg) ? GetOrAddPicture(part, "", normalSvg, skin.Swatch) : Hidden;
    }

    /// <summary>
    /// The looks that a skin can show for this look, the best first. For the look <c>open</c>, the red skin can show <c>open.red</c> or
    /// <c>open</c>.
    /// </summary>
    static string[] LooksForSkin(string look, string skin) => skin == "" ? [look] : [PuppetScript.LookNameInSkin(look, skin), look];

    /// <summary>Returns the index of the picture in <see cref="Jobs"/>. It is added if it is new.</summary>
    short GetOrAddPicture(DrawnPart part, string look, string svg, string swatch)
    {
        bool usesSwatch = svg.Contains("var(--");
        if (!usesSwatch) swatch = "";  // then skins of all colours share one picture
        if (knownPictures.TryGetValue((svg, swatch), out short known)) return known;
        string name = $"{puppet.Name}#{part.Name}";
        if (look.Length > 0) name += $".{look}";
        if (swatch.Length > 0) name += $"@{swatch}";
        Jobs.Add(new(name, group, svg, file) { Swatch = swatch });
        short index = (short)(Jobs.Count - 1);
        knownPictures[(svg, swatch)] = index;
        return index;
    }
}
