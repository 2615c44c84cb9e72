namespace MLib;

/// <summary>For reading only: <see cref="SafeRawSer"/> writes the same, and notices texts that others couldn't read.</summary>
public static class RawEncodingDevonly
{
    public static ISimpelEncoding TheOne => RawEncoding.Instance;
}
