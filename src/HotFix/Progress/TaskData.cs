namespace HotFix.Kestrav;

public sealed partial class TaskModel
{
    /// <summary>What the server last told of the role's tasks. The award sets have one bit for each chest, the first one's being the lowest.</summary>
    public sealed class TaskData
    {
        public int dailyActive, weeklyActive;

        /// <summary>Circle tasks done today, 30 at most.</summary>
        public int circleActive;

        /// <summary>Novice points from the first stage on, 20 a stage.</summary>
        public int noviceActive;

        public int dailyAward, weeklyAward, circleAward, noviceAward;
        public int circleStar;

        /// <summary>In seconds of the server's clock.</summary>
        public ulong weekEndTime;

        /// <summary>How often the circle task was swapped today; the next time costs more.</summary>
        public int circleTimes;

        public List<TaskItem> taskList = [];
        public int[] boxQualitys = [];
    }
}

/// <summary>The tabs of the task window.</summary>
public enum TaskShowState
{
    Daily = 0,
    Weekly = 1,
    Achieve = 2,
    Circle = 3,
}
