/*
 * Fades blocks in from FromAlpha to the Fade they already have: the tween aims at FromAlpha but is
 * run backwards.
 */
using Wemble.Host;

namespace Wemble.Ui;

public sealed class GroupTweenerFadeInRelative : GroupTweener<Block>
{
    /// <summary>
    /// Taken as it is, not multiplied by the block's current Fade.
    /// </summary>
    public float FromAlpha { get; init; }

    protected override Block? ElementOf(SceneObject child) => child.Find<Block>();

    protected override void PlayTween(Block target, float delay) =>
        target.Object.Value(() => target.Fade, v => target.Fade = (float)v, FromAlpha, Duration).After(delay).With(Ease).Backwards();
}
