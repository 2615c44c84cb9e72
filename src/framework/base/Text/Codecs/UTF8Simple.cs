/*
 * Sizes vary with the text: one to three bytes for each char.
 */
using System.Text;

namespace MLib;

public sealed class UTF8Simple() : SystemStrCodec<UTF8Simple>(Encoding.UTF8, word: false, "快编码X");
