using Engine;

namespace LocalServer.Web;

/// <summary>Takes in what players write to the makers and what goes wrong on their side, and says which links the game offers.</summary>
public sealed class ReportPages(ServerSettings settings, GameTables tables) : IWebPages
{
    private const int LongestError = 20_480;
    private const long LargestFile = 8 * 1024 * 1024;

    /// <summary>Clients know a refused letter by this text.</summary>
    private const string ForbiddenCharacters = "XXXXXXXXXXXXXX";

    /// <summary>The main screen's buttons for the letter page and for invitations. This machine has no outside pages to link to.</summary>
    private const string OfferedLinks = "6,7";

    private readonly Lock gate = new();

    public void Map(IEndpointRouteBuilder routes)
    {
        routes.MapPost("/gameconsole/main/api/clientfeedback", TakeLetterAsync);
        routes.MapPost("/gameconsole/main/api/followgift", context => context.Response.WriteAsync(OfferedLinks));
        routes.MapPost("/gameconsole/main/api/clienterror", TakeErrorAsync);
    }

    private static string OneLine(string text) => string.Concat(text.Select(character => char.IsControl(character) ? ' ' : character));

    private async Task TakeLetterAsync(HttpContext context)
    {
        var form = await context.Request.ReadFormAsync();
        string letter = form["content"].ToString();
        if (letter.Length == 0 || letter.Length > tables.Parameters[GameParameter.LongestLetter] || letter.Any(character => char.IsControl(character) && character is not ('\n' or '\r' or '\t')))
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            context.Features.Get<Microsoft.AspNetCore.Http.Features.IHttpResponseFeature>()!.ReasonPhrase = ForbiddenCharacters;
            return;
        }
        Append("letters.txt", $"Role {OneLine(form["roleid"].ToString())}, {OneLine(form["rolename"].ToString())}: {OneLine(letter)}");
    }

    private async Task TakeErrorAsync(HttpContext context)
    {
        var form = await context.Request.ReadFormAsync();
        string error = form["errtxt"].ToString();
        Append("client-errors.txt", $"Role {OneLine(form["roleid"].ToString())}, version {OneLine(form["clientversion"].ToString())}: "
            + OneLine(error[..Math.Min(error.Length, LongestError)]));
    }

    private void Append(string name, string line)
    {
        string path = Path.Combine(settings.DataFolder, name);
        lock (gate)
        {
            if (File.Exists(path) && new FileInfo(path).Length > LargestFile)
                Log.Warning($"{path} is full; a report was dropped.");
            else
                File.AppendAllText(path, line + "\n");
        }
    }
}
