using System.Text.Json;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>The news as the server last sent them.</summary>
sealed class NewsTab : BaseTab
{
    public override string Title => LocalizationTerms.Meta.Popup.Setting.News.Title;

    public override bool HasNews
    {
        get => AppSettingPref.GetNewsTabNewNotifications();
        set => AppSettingPref.SetNewsTabNewNotifications(value);
    }

    public override Component Build()
    {
        if (!NetUtil.HasInternetConnection()) return Message("offline", LocalizationTerms.Fixed.News.Offline);
        var all = Read(MarketRepository.GetMetaNewsData());
        if (all is []) return Space();
        return all?.FindAll(IsForThePlayer) is [_, ..] news
            ? Scroll(Column(20, Each(news, View))).Size(Width, Height)
            : Message("news", LocalizationTerms.Fixed.News.Empty);
    }

    static bool IsForThePlayer(NewsModel? news) => news != null && (string.IsNullOrEmpty(news.language) || news.language == (TranslationUtil.IsPersian() ? "fa" : "en"));

    static Component Message(string picture, string words) => Column(24, Icon(picture, 190), Speech(words).Sized(38).Wide(640));

    /// <summary>Null: there are none, or none that can be read.</summary>
    static List<NewsModel>? Read(string? json)
    {
        try { return string.IsNullOrWhiteSpace(json) ? null : StoredJson.Read<AllNewsModel>(json)?.newsList; }
        catch (JsonException) { return null; }
    }

    static Component View(NewsModel news) => Row(24,
        news.hasIcon && NewsIconsData.Current.FindImageByID(news.iconImageID) is { } picture ? Icon(picture, 130) : null,
        Column(8, ExternalText(news.newsTitle ?? "", lines: 2).Sized(44).To(Side.Start), ExternalText(news.description ?? "", lines: 12).Spoken().Sized(34).To(Side.Start)).Grow(),
        news.hasButton ? Leading(Button(ExternalText(news.buttonText ?? ""), () => OpenAddress(news.buttonUrl ?? ""), ButtonLook.Secondary)).Size(250, 80) : null).Inset().Pad(32, 28).Wide(940);
}
