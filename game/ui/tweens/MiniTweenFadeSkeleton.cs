/*
 * Applies the inherited Alpha fade to Puppet targets and adds nothing to it.
 */
using Wemble.Host;

namespace Wemble.Ui;

public sealed class MiniTweenFadeSkeleton(MiniTweenFadeProperties properties, params IEnumerable<Puppet> targets) : MiniTweenFadeSeen<Puppet>(properties, targets);
