using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>
/// A speech bubble beside a prize, with a button that shows the prize in the town. The caller sets its place with
/// <c>Part("notice", new ...).At(..)</c>.
/// </summary>
/// <param name="mapDescription">The text at the top of the screen during the preview.</param>
public sealed class PreviewNoticeDialogue(string noticeText, string mapDescription, TaskModel task, Tail tail = Tail.None) : View
{
    const float StartScale = .3f;
    const double ScaleSeconds = .2;

    protected override void Started()
    {
        Inside.Scale = new(StartScale, StartScale, 1);
        Inside.ScaleTo(1, ScaleSeconds).With(Ease.OutBack);
    }

    protected override Component Build() => Layers(
        Bubble(Column(Theme.Inner,
            Speech(noticeText).Sized(32),
            Button(
                Row(10, Icon("icon-preview", 52), Text(LocalizationTerms.Story.Preview.Show)), OnPreviewButtonClick, ButtonLook.Secondary)
                .High(84).Named("preview")), tail).Wide(480),
        CloseButton(OnCloseNotice).Size(64, 64).At(1, 0, 18, -18));

    public void OnPreviewButtonClick()
    {
        Close();
        var previews = MetaContainer.PreviewFeatureModel!;
        previews.SetPreview(PreviewFeatureConfigurationData.WithReturn(task, mapDescription, previews.EndPreview));
    }

    public void OnCloseNotice() => Inside.ScaleTo(StartScale, ScaleSeconds).With(Ease.InExpo).OnEnd(Close);
}
