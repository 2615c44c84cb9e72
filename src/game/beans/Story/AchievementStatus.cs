namespace RV58.Bean;

/// <summary>How many of its three stages are reached.</summary>
public enum AchievementStatus
{
    Zero = 0,
    One = 1,
    Second = 2,
    Third = 3,
}
