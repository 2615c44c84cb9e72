namespace Engine;

/// <summary>Something that runs by the time of a timeline's clip instead of its own: particles, other timelines, scripts.</summary>
public interface ITimeControl
{
    void OnControlStart();

    /// <summary>Each frame, with the seconds since the start of the clip.</summary>
    void SetTime(double time);

    void OnControlEnd();
}
