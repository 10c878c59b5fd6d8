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
            for (int look = 0; look < puppet.Looks.Count; look++) pictures.Add(FindPicture(part, bone, skin, look));
        }
        return new((short)bone, [.. pictures]);
    }

    /// <summary>Returns the index of the picture in <see cref="Jobs"/>, or <see cref="Hidden"/>.</summary>
    short FindPicture(DrawnPart part, int bone, ScriptSkin skin, int lookNumber)
    {
        // A skin may replace the normal look of a bone.
        if (lookNumber == PuppetScript.NormalLook) lookNumber = skin.Looks.GetValueOrDefault(bone, PuppetScript.NormalLook);
        if (lookNumber == PuppetScript.HiddenLook) return Hidden;

        // A picture that was drawn for this skin is preferred.
        string look = puppet.Looks[lookNumber];  // the normal look has an empty name
        string lookOfSkin = look.Length > 0 ? $"{look}.{skin.Name}" : skin.Name;
        string[] candidates = skin.Name.Length == 0 ? [look] : [lookOfSkin, look];
        foreach (string candidate in candidates)
        {
            if (part.Looks.TryGetValue(candidate, out string? svg)) return GetOrAddPicture(part, candidate, svg, skin.Swatch);
        }

        // The look has no picture of this part. If the look is a drawing of the whole puppet, the part is hidden.
        bool showsWholePuppet = candidates.Any(puppet.Sheet.ShowsWholePuppet);
        if (showsWholePuppet) return Hidden;
        // Otherwise the look only changes other parts, such as the eyes, and this part keeps its normal picture.
        return part.Looks.TryGetValue("", out string? normalSvg) ? GetOrAddPicture(part, "", normalSvg, skin.Swatch) : Hidden;
    }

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
