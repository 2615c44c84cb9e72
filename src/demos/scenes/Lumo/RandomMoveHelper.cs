namespace KXFrameWork.Demo.Lumo.SharedData;

/// <summary>Walks a while in one direction, in a slight curve, and then in another.</summary>
public sealed class RandomMoveHelper
{
    private readonly Random rnd = new();
    private int waitround;
    private Vector2 step, drift;

    /// <summary>One of eight directions, or none.</summary>
    public static Vector2 GetRandomSpeed(Random rnd)
    {
        const int most = 3;
        var speed = new Vector2(rnd.Next(-most, most + 1), rnd.Next(-most, most + 1));
        return speed.Length > 1 ? speed.Normalized : speed;
    }

    public void Next(Action<float, float> moveTo)
    {
        if (waitround == 0)
        {
            waitround = rnd.Next(10, 41);
            step = GetRandomSpeed(rnd);
            drift = new(rnd.NextSingle() * 0.2f - 0.1f, rnd.NextSingle() * 0.2f - 0.1f);
        }
        waitround--;
        step += drift;
        moveTo(step.x, step.y);
    }
}
