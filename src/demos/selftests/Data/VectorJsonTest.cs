/*
 * Writes one object with vectors of both kinds as JSON, reads it back, writes it again and
 * compares the two texts; the vectors themselves aren't compared.
 */
using Engine;

namespace KXFrameWork.SelfTest;

/// <summary>Vectors of the engine and of the platform go through JSON.</summary>
public static class VectorJsonTest
{
    public static void Do()
    {
        // Components differ within each vector, so a reader that swaps two of them, say 111 and
        // 222, makes the second text differ.
        var json = KXJsonFacade.ToJson(new Info
        {
            Pos2 = new(111, 222), Pos3 = new(111, 222, 333), Pos4 = new(111, 222, 333, 444), PosQ = new(111, 222, 333, 444),
            V2 = new(111, 222), V3 = new(111, 222, 333), V4 = new(111, 222, 333, 444),
        });
        Mini.Info("{0}", json);
        Check.Equal(json, KXJsonFacade.ToJson(KXJsonFacade.FromJson<Info>(json)));
    }

    public sealed class Info
    {
        public Vector2 Pos2 { get; set; }
        public Vector3 Pos3 { get; set; }
        public Vector4 Pos4 { get; set; }
        public Quaternion PosQ { get; set; }
        public System.Numerics.Vector2 V2 { get; set; }
        public System.Numerics.Vector3 V3 { get; set; }
        public System.Numerics.Vector4 V4 { get; set; }
    }
}
