using System.Text;
using System.Text.Json;
using Microsoft.AspNetCore.WebUtilities;

namespace LocalServer.Web;

/// <summary>Gives out the notice board, in the language that is asked for. What it says stands in Notices.json.</summary>
public sealed class NoticePages : IWebPages
{
    private const int English = 2;

    private readonly Notice[] notices = Read();

    public void Map(IEndpointRouteBuilder routes)
    {
        routes.MapGet("/gamenotice", context => AnswerAsync(context, context.Request.Query["language"].ToString()));
        routes.MapGet("/gamenoticex", context => AnswerAsync(context, LanguageOfPackedQuery(context.Request.QueryString.Value ?? "")));
    }

    private static Notice[] Read()
    {
        using var file = typeof(NoticePages).Assembly.GetManifestResourceStream("Notices.json")!;
        return JsonSerializer.Deserialize<Notice[]>(file)!;
    }

    /// <summary>The whole query may come as Base64.</summary>
    private static string LanguageOfPackedQuery(string query)
    {
        byte[] bytes = new byte[query.Length];
        return Convert.TryFromBase64String(query.TrimStart('?'), bytes, out int length)
            ? QueryHelpers.ParseQuery(Encoding.UTF8.GetString(bytes, 0, length)).GetValueOrDefault("language").ToString()
            : "";
    }

    private Task AnswerAsync(HttpContext context, string language)
    {
        int index = int.TryParse(language, out int number) && number is >= 0 and <= English ? number : English;
        return context.Response.WriteAsJsonAsync(new Dictionary<string, object>
        {
            ["RetCode"] = 0,
            ["NoticeList"] = notices.Select((notice, order) => new Dictionary<string, object>
            {
                ["Type"] = notice.Type, ["Title"] = notice.Title[index], ["Content"] = notice.Content[index], ["Sequence"] = order + 1,
            }),
        });
    }

    /// <param name="Type">1 a page of the notice board, 2 a line of the system chat.</param>
    /// <param name="Title">Simplified Chinese, traditional Chinese, English.</param>
    /// <param name="Content">The same; "@@" ends a heading.</param>
    private sealed record Notice(int Type, string[] Title, string[] Content);
}
