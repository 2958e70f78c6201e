namespace HotFix.Kestrav;

/// <summary>One step of a guide: what it says, what it points at and what ends it. Ids grow along a guide.</summary>
[Table("c_type_rookie_steps.txt", Key = "id")]
public sealed class GuideStepConfig : IdentifiedRow
{
    [Column("guide"), References(typeof(GuideConfig))] public int guide;

    /// <summary>Text key of the dialog; empty for none.</summary>
    [Column("talk"), TextKey] public string talk = "";

    /// <summary>The speaker's skeleton; empty or "0" for the usual one.</summary>
    [Column("npc")] public string npc = "";

    /// <summary>Place of the dialog, 1 to 9; 0 leaves it where it was.</summary>
    [Column("talk_position")] public int talkPosition;

    /// <summary>Place of the speaker, 1 to 7; 0 hides it.</summary>
    [Column("npc_position")] public int npcPosition;

    /// <summary>Key of the widget to highlight; empty or "0" for none.</summary>
    [Column("light_id")] public string highLightArea = "";

    /// <summary>The view that holds the widget.</summary>
    [Column("ui")] public string UI = "";

    /// <summary>The view's HUD component that holds the widget, counted from 1; 0 for the view itself.</summary>
    [Column("ui_component")] public int ui_component;

    /// <summary>The step key that ends the step.</summary>
    [Column("finishevent")] public string stepFinishedEvent = "";

    /// <summary>1 when the server hears at the start of this step that the guide is finished.</summary>
    [Column("is_record")] public int is_record;

    /// <summary>The view's panel that holds the widget; empty or "0" for none.</summary>
    [Column("subui")] public string subUi = "";

    /// <summary>Path of the widget below the view; empty or "0" for none.</summary>
    [Column("FullPath")] public string FullPath = "";

    /// <summary>1 opens the view of the first merge before the step, 2 closes it.</summary>
    [Column("ui_control")] public int ui_control;

    /// <summary>Key, below the highlighted widget, of the point that the finger follows.</summary>
    [Column("Thumb_id")] public string Thumb_id = "";

    /// <summary>Pause before the next step, in hundredths of a second. The guide steps aside for it, so that the player sees what happens.</summary>
    [Column("over_time")] public int over_time;

    /// <summary>1 shows the finger.</summary>
    [Column("Thumb_show")] public int Thumb_show;

    /// <summary>The number under which the server logs the step.</summary>
    [Column("track")] public int track;
}
