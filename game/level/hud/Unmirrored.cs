namespace Wemble.Level;

/// <summary>
/// Most screens are mirrored for languages that are read from right to left. The board and Toranj are not, so the panels beside them must
/// stay on their side too.
/// </summary>
static class Unmirrored
{
    public static bool IsRightToLeft => Run.Current.Get<Reading>().RightToLeft;

    /// <summary>Like <see cref="LayoutExtensions.At"/>, but x counts from the left in all languages.</summary>
    public static T FromLeft<T>(this T part, float x, float y, float dx = 0, float dy = 0) where T : Component =>
        IsRightToLeft ? part.At(1 - x, y, -dx, dy) : part.At(x, y, dx, dy);
}
