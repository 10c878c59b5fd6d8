namespace Wemble.ContentBuilder;

/// <summary>A drawing that has to be rendered and packed.</summary>
/// <param name="Name">
/// The name by which the game finds the picture. For a file it is the file's name without folder and extension: <c>rocket</c>. For a part
/// of a puppet it is <c>toranj#hat</c>. Each name may occur only once.
/// </param>
/// <param name="Group">Pictures of one group share pages and are loaded together. Usually it is the file's folder.</param>
/// <param name="Svg">The text of the drawing. It may still refer to other pictures.</param>
/// <param name="File">The file in which mistakes are reported.</param>
sealed record PictureJob(string Name, string Group, string Svg, string File)
{
    /// <summary>The name of the swatch whose colours the picture gets. If empty, it keeps the colours of the drawing.</summary>
    public string Swatch { get; init; } = "";

    /// <summary>
    /// The part of the drawing that becomes the picture: see <see cref="DrawingParts"/>. If empty, it is the whole drawing.
    /// </summary>
    public string Part { get; init; } = "";
}

/// <summary>
/// The drawings that all steps want to have rendered. <see cref="PictureStep"/> adds the files in <c>pictures/</c> and renders them all.
/// </summary>
sealed class PictureJobs : List<PictureJob>;
