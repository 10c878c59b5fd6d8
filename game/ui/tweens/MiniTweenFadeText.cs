/*
 * Applies the inherited Alpha fade to Label targets and adds nothing to it.
 */
using Wemble.Host;

namespace Wemble.Ui;

public sealed class MiniTweenFadeText(MiniTweenFadeProperties properties, params IEnumerable<Label> targets) : MiniTweenFadeSeen<Label>(properties, targets);
