#:project ../src/Kelmora.Content/Kelmora.Content.csproj
// Makes the stored terrain of the starter land from its plan:  dotnet run tools/make-land.cs
using System.IO;
using System.Runtime.CompilerServices;
using Kelmora.Content.Lands;

var file = Path.Combine(Path.GetDirectoryName(Here())!, "../src/Kelmora.Content/Lands/StarterLand.txt");
File.WriteAllText(file, LandMaker.Make(StarterLand.Plan).Data);

static string Here([CallerFilePath] string path = "") => path;
