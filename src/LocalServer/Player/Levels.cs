/*
 * Adds experience, turns it into as many levels as it pays for, and pushes level and remainder
 * once at the end.
 */
namespace LocalServer.Player;

/// <summary>Lets roles grow by experience.</summary>
public sealed class Levels(GameTables tables) : IServerPart
{
    public void Gain(Role role, double experience)
    {
        var profile = role.Get<Profile>();
        profile.Experience += experience;
        while (Next(profile.Level) is var next && profile.Experience >= next)
        {
            profile.Experience -= next;
            profile.Level++;
        }
        role.Push(MessageID.MSG_ROLE_EXP_NTY, new Msg_RoleExpNtf { level = (uint)profile.Level, exp = profile.Experience });
    }

    /// <summary>
    /// At least 1, because a requirement of 0 would keep the loop in Gain running forever.
    /// </summary>
    private double Next(int level) => Math.Max(1, PlayerLevelFormulas.ExperienceToNext(level, tables.Rows<PlayerLevelConfig>(), tables.Parameters));
}
