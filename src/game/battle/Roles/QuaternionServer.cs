namespace K7.BattleSystem.Utility;

/// <summary>Rotations of roles, in degrees.</summary>
public static class QuaternionServer
{
    public static Quaternion Euler(Vector3 euler) => Quaternion.FromEuler(euler);

    public static Quaternion Euler(float x, float y, float z) => Quaternion.FromEuler(x, y, z);

    /// <summary>Each angle between -180 and 180.</summary>
    public static Vector3 QuaternionToEuler(Quaternion q)
    {
        var euler = q.Euler;
        return new(Signed(euler.x), Signed(euler.y), Signed(euler.z));

        static float Signed(float angle) => angle > 180 ? angle - 360 : angle;
    }

    public static Quaternion LookRotation(Vector3 forward) => Quaternion.LookRotation(forward);

    public static Quaternion LookRotation(Vector3 forward, Vector3 upwards) => Quaternion.LookRotation(forward, upwards);
}
