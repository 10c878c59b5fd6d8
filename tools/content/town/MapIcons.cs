using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>Small whole copies of the map's pictures, for lists and pickers: one with moving parts is stored in pieces only.</summary>
sealed class MapIcons
{
    const float Side = 220;

    /// <summary>The middle of a string: the whole is too thin to choose by.</summary>
    static (Vector2 Corner, Vector2 Size) ThreeLanterns => (new(62, 88), new(132, 132));

    readonly SortedSet<string> wanted = new(StringComparer.Ordinal);

    /// <summary>The name of the copy; it is drawn with this build.</summary>
    public string Of(string picture)
    {
        wanted.Add(picture);
        return $"small-{picture}";
    }

    public void Draw(BuildContext context, PictureShelf shelf)
    {
        foreach (string name in wanted)
        {
            if (shelf.Picture(name) is not { } picture) continue;
            var (corner, size) = name.StartsWith("lanterns-", StringComparison.Ordinal) ? ThreeLanterns : (Vector2.Zero, picture.Size);
            float scale = Side / Math.Max(size.X, size.Y);
            string svg = $"<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"{size.X * scale:0}\" height=\"{size.Y * scale:0}\" "
                + $"viewBox=\"{corner.X} {corner.Y} {size.X} {size.Y}\">{string.Concat(WithItsHouse(name).Select(p => $"<use href=\"picture:{p}\"/>"))}</svg>";
            context.Shared<PictureJobs>().Add(new($"small-{name}", "town-small", svg, "town/town.json"));
        }
    }

    /// <summary>Panes that hang in the air tell nobody anything.</summary>
    static string[] WithItsHouse(string picture) =>
        picture.StartsWith("iso-house-windows-", StringComparison.Ordinal) ? ["iso-house-walls", picture]
        : picture.StartsWith("picnic-fire-", StringComparison.Ordinal) ? [.. Enumerable.Range(1, picture[^1] - '0').Select(stage => $"picnic-fire-{stage}")]
        : [picture];
}
