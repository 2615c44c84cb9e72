/*
 * Encoding.Unicode writes the low byte first, two bytes for each char.
 */
using System.Text;

namespace MLib;

public sealed class UTF16Simple() : SystemStrCodec<UTF16Simple>(Encoding.Unicode, word: true, "UTF16★");
