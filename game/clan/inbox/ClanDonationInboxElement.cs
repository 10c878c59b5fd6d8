using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

sealed record ClanDonationInboxElementData(Donation DonationModel, Action<ClanDonationInboxElement> OnDonationConsumeRequested)
    : IInboxElementData;

/// <summary>A row in the inbox with hearts from teammates, and a button to collect them.</summary>
sealed class ClanDonationInboxElement : InboxElement<ClanDonationInboxElementData>
{
    const float AvatarSize = 64, AvatarsWidth = 800;

    Component button = null!;

    /// <summary>How far the donors' avatars overlap. With many donors they overlap more, because the button stands beside them.</summary>
    float AvatarOverlap
    {
        get
        {
            int count = Data.DonationModel.Donors.Count;
            if (count < 2) return 0;
            float distance = (AvatarsWidth - AvatarSize) / (count - 1);
            return Math.Max(10, AvatarSize - distance);
        }
    }

    protected override Component Build()
    {
        var donation = Data.DonationModel;
        button = Button(LocalizationTerms.Clan.Inbox.ConsumeButtonTitle, () => Data.OnDonationConsumeRequested(this)).Size(230, 92)
            .Named("collect");
        return Row(Theme.Gap,
            Layers(Icon("heart", 110), WhiteText(Digits(donation.Donors.Count), 52, ButtonLook.Danger.Outline)),
            Column(4,
                ClanParts.Sentence(LocalizationTerms.Clan.Inbox.DonationMessage, donation.LastDonorName,
                    label => label.InSpeechFont().Sized(34)).To(Side.Start),
                Row(-AvatarOverlap, Each(donation.Donors, donor => ClanParts.UserAvatar(donor, AvatarSize))).To(Side.Start)).Grow(),
            button).Pad(28, 16, 28, 24).On("chat-life").Fill();
    }

    /// <summary>
    /// The message rises above the middle of the row. Above the row's button, it would cover the button that closes the dialog.
    /// </summary>
    public void ShowYourLivesAreAlreadyFullAnimatedError() =>
        ClanAnimatedErrorText.Show(LocalizationTerms.Clan.Error.Inbox.YourHeartsArefullNow, this);

    public void PlayReceivedDonationsAnimation(int count)
    {
        PlindoAudio.Play(AudioLibrary.REACHING_TARGET);
        Floating.ShowGain("heart", count, ButtonLook.Danger, button);
    }
}
