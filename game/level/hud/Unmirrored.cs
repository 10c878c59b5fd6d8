namespace Wemble.Level;

/// <summary>Board and gardener don't turn round with the language, so neither does what stands beside them.</summary>
static class Unmirrored
{
    public static bool IsReadFromRight => Run.Current.Get<Reading>().RightToLeft;

    /// <summary>Pinned like <see cref="SeatExtensions.At"/>, but x counts from the left in both languages.</summary>
    public static T FromLeft<T>(this T part, float x, float y, float dx = 0, float dy = 0) where T : Component =>
        IsReadFromRight ? part.At(1 - x, y, -dx, dy) : part.At(x, y, dx, dy);
}
