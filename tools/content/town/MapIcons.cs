using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>
/// Draws small copies of the map's pictures, for the task list and for the panel in which the player chooses a look. The large pictures
/// can't be used there: if a thing has moving parts, it is stored in pieces.
/// </summary>
sealed class MapIcons
{
    /// <summary>The longer side of an icon, in pixels.</summary>
    const float IconSide = 220;

    /// <summary>The part of a string of lanterns that its icon shows.</summary>
    static (Vector2 Corner, Vector2 Size) ThreeLanterns => (new(62, 88), new(132, 132));

    readonly SortedSet<string> neededPictures = new(StringComparer.Ordinal);

    /// <returns>The name of the icon for this picture. It is drawn later in this build.</returns>
    public string Request(string picture)
    {
        neededPictures.Add(picture);
        return $"small-{picture}";
    }

    /// <summary>Adds all needed icons to the pictures that the build draws.</summary>
    public void Draw(BuildContext context, ArtIndex art)
    {
        foreach (string name in neededPictures)
        {
            var picture = art.Picture(name);
            if (picture == null) continue;

            bool isStringOfLanterns = name.StartsWith("lanterns-", StringComparison.Ordinal);
            var wholePicture = (Corner: Vector2.Zero, picture.Size);
            var (corner, size) = isStringOfLanterns ? ThreeLanterns : wholePicture;  // a whole string would be too thin to recognise

            float scale = IconSide / Math.Max(size.X, size.Y);
            float width = size.X * scale, height = size.Y * scale;
            string parts = string.Concat(PartsOf(name).Select(part => $"<use href=\"picture:{part}\"/>"));
            string svg = $"<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"{width:0}\" height=\"{height:0}\" "
                + $"viewBox=\"{corner.X} {corner.Y} {size.X} {size.Y}\">{parts}</svg>";
            context.Shared<PictureJobs>().Add(new(Name: $"small-{name}", Group: "town-small", svg, File: "town/town.json"));
        }
    }

    /// <summary>
    /// The pictures that an icon consists of. Most have one. Windows are shown with the walls of their house, and a stage of the picnic
    /// fire with all stages before it.
    /// </summary>
    static string[] PartsOf(string picture)
    {
        if (picture.StartsWith("iso-house-windows-", StringComparison.Ordinal)) return ["iso-house-walls", picture];
        if (!picture.StartsWith("picnic-fire-", StringComparison.Ordinal)) return [picture];
        int stage = picture[^1] - '0';
        return [.. Enumerable.Range(1, stage).Select(earlierStage => $"picnic-fire-{earlierStage}")];
    }
}
