#pragma once

// A lock that asks for a number ("mcIngresoCodigo"). It only tells what was typed, in the variable
// "CLAVE_INGRESADA"; the room knows what is right.
void SetUpKeypad();
