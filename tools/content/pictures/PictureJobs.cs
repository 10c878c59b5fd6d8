namespace Wemble.ContentBuilder;

/// <summary>A drawing to render and pack. Files of pictures/ become one each; puppets and bursts add their parts.</summary>
/// <param name="Name">How the game asks for it: the file's name without folder and ending, <c>rocket</c>; a part of a puppet, <c>toranj#hat</c>. No two alike.</param>
/// <param name="Group">Its folder: pictures of one group share pages and are loaded together.</param>
/// <param name="Svg">The whole text of the drawing, with references not yet resolved.</param>
/// <param name="File">Where it was written, for messages.</param>
sealed record PictureJob(string Name, string Group, string Svg, string File)
{
    /// <summary>The swatch whose colours it takes; empty: as written.</summary>
    public string Swatch { get; init; } = "";

    /// <summary>The part of the drawing that is wanted; empty: all of it.</summary>
    public string Part { get; init; } = "";
}

/// <summary>What all steps want drawn; the picture step, which comes last, renders and packs it.</summary>
sealed class PictureJobs : List<PictureJob>;
