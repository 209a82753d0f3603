global using System;
global using System.Collections.Generic;
global using System.Diagnostics.CodeAnalysis;
global using System.Numerics;
global using System.Threading.Tasks;
global using Kelmora.Engine;
