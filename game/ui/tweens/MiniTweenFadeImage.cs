/*
 * Applies the inherited Alpha fade to Seen targets and adds nothing to it.
 */
using Wemble.Host;

namespace Wemble.Ui;

public sealed class MiniTweenFadeImage(MiniTweenFadeProperties properties, params IEnumerable<Seen> targets) : MiniTweenFadeSeen<Seen>(properties, targets);
