using Wemble.Host;

namespace Wemble.Ui;

public interface IMiniTween
{
    /// <summary>Builds the motions anew, one for each target.</summary>
    List<Tween> Tween { get; }
}
