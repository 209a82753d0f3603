#:project ../src/Kelmora.Content/Kelmora.Content.csproj
// Makes the icon of the Windows program from the game's emblem:  dotnet run tools/make-icon.cs
using System.IO;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Kelmora.Content.Look;
using SkiaSharp;

int[] sizes = [16, 24, 32, 48, 64, 128, 256];
var images = sizes.Select(Draw).ToArray();
using var file = new BinaryWriter(File.Create(Path.Combine(Path.GetDirectoryName(Here())!, "../src/Kelmora.Desktop/Kelmora.ico")));
foreach (var value in (short[])[0, 1, (short)sizes.Length])
    file.Write(value);
var start = 6 + 16 * sizes.Length;
for (var i = 0; i < sizes.Length; i++)
{
    // A size of 256 is written as 0. Then come no palette, one plane, and 32 bits a pixel.
    file.Write([(byte)sizes[i], (byte)sizes[i], 0, 0, 1, 0, 32, 0]);
    file.Write(images[i].Length);
    file.Write(start);
    start += images[i].Length;
}
foreach (var image in images)
    file.Write(image);

static byte[] Draw(int size)
{
    using var bitmap = new SKBitmap(size, size, SKColorType.Rgba8888, SKAlphaType.Unpremul);
    MemoryMarshal.AsBytes(Emblem.DrawIcon(size).Pixels).CopyTo(bitmap.GetPixelSpan());
    using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
    return png.ToArray();
}

static string Here([CallerFilePath] string path = "") => path;
