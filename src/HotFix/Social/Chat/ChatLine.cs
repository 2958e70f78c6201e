using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>Writes a line of the chat. What players wrote stands as they typed it, whatever tags it looks like.</summary>
public static class ChatLine
{
    /// <summary>The format of what the game says in its own words.</summary>
    public const string Plain = "chat_system_key0";

    /// <summary>In lines of this format qualities are those of artifacts, else those of devils.</summary>
    private const string AboutArtifacts = "chat_system_key5";

    private const int MostArguments = 4;

    /// <param name="isChosen">Its sender's name is lit, while the player decides what to do with him.</param>
    public static string Write(ChatMessageNty line, ulong ownRole, bool isChosen) => (EChatChannel)line.ChatChl switch
    {
        EChatChannel.CHL_WORLD or EChatChannel.CHL_GUILD when line.SrcID == ownRole => Say(line, "#FF7F02", "#FFED77"),
        EChatChannel.CHL_WORLD or EChatChannel.CHL_GUILD => Say(line, isChosen ? "#69E7FF" : "#82ABFF", "#E0E4FF"),
        EChatChannel.CHL_ROLLTIP => Tell(line),
        _ => "",
    };

    private static string Say(ChatMessageNty line, string nameColour, string textColour) => string.Create(
        CultureInfo.InvariantCulture,
        $"<color={nameColour}><size=32>[Lv.{line.SrcLevel}] {EXTool.AsTyped(line.SrcName)}：</size></color><color={textColour}>{EXTool.AsTyped(line.Content)}</color>");

    private static string Tell(ChatMessageNty line)
    {
        string time = line.TimeStamp == 0 ? "" : EXTool.GetServerNowTime((long)line.TimeStamp).ToString("'<color=#32EE86><size=32>['HH:mm']</size></color> '", CultureInfo.InvariantCulture);
        string[] arguments = line.Content.Split('|');
        if (arguments.Length > MostArguments)
            return time;
        bool isAboutArtifacts = line.SrcName == AboutArtifacts;
        return time + EXTool.Format(line.SrcName, [.. arguments.Select(argument => Name(argument, isAboutArtifacts))]);
    }

    /// <summary>"x@3" is the name of a quality, "x#101009" that of an object; what is neither stays as it is.</summary>
    private static string Name(string argument, bool isAboutArtifacts)
    {
        if (argument.Split('@') is [_, var quality, ..] && int.TryParse(quality, CultureInfo.InvariantCulture, out int grade))
            return isAboutArtifacts ? EXTool.GetArtifactQualityText(grade) : EXTool.GetHeroQualityText(grade);
        if (argument.Split('#') is [_, var number, ..] && int.TryParse(number, CultureInfo.InvariantCulture, out int id)
            && HotFixMode.GameModel.GetModel<PlayerModel>().GetTypeObjectConfigByID(id) is { } item)
            return EXTool.GetObjectName(item);
        return EXTool.AsTyped(argument);
    }
}
