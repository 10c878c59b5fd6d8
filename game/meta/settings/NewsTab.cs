using System.Text.Json;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>The page of the settings with the news that the server has sent.</summary>
sealed class NewsTab : BaseTab
{
    public override string Title => LocalizationTerms.Meta.Popup.Setting.News.Title;

    public override bool HasBadge
    {
        get => AppSettingPref.GetNewsTabNewNotifications();
        set => AppSettingPref.SetNewsTabNewNotifications(value);
    }

    public override Component Build()
    {
        if (!NetUtil.HasInternetConnection()) return Message("offline", LocalizationTerms.Fixed.News.Offline);
        var allNews = Read(MarketRepository.GetMetaNewsData());
        if (allNews is []) return Space();  // if the server sent an empty list, there is no message either
        var news = allNews?.FindAll(IsInPlayersLanguage) ?? [];
        if (news.Count == 0) return Message("news", LocalizationTerms.Fixed.News.Empty);
        return Scroll(Column(20, Each(news, View))).Size(Width, Height);
    }

    static bool IsInPlayersLanguage(NewsModel? news)
    {
        if (news == null) return false;
        if (string.IsNullOrEmpty(news.language)) return true;
        return news.language == (TranslationUtil.IsPersian() ? "fa" : "en");
    }

    static Component Message(string picture, string text) => Column(24, Icon(picture, 190), Speech(text).Sized(38).Wide(640));

    /// <returns>Null if the server has sent no news, or if they can't be read.</returns>
    static List<NewsModel>? Read(string? json)
    {
        try { return string.IsNullOrWhiteSpace(json) ? null : StoredJson.Read<AllNewsModel>(json)?.newsList; }
        catch (JsonException) { return null; }
    }

    static Component View(NewsModel news) => Row(24,
        news.hasIcon && NewsIconsData.Current.FindImageByID(news.iconImageID) is { } picture ? Icon(picture, 130) : null,
        Column(8,
            ExternalText(news.newsTitle ?? "", lines: 2).Sized(44).To(Side.Start),
            ExternalText(news.description ?? "", lines: 12).InSpeechFont().Sized(34).To(Side.Start)).Grow(),
        news.hasButton
            ? WithLeaveSound(Button(ExternalText(news.buttonText ?? ""), () => OpenAddress(news.buttonUrl ?? ""), ButtonLook.Secondary))
                .Size(250, 80)
            : null).Inset().Pad(32, 28).Wide(940);
}
