#pragma once
// There are three professions, each with a man and a woman: careers 1 and 4, 2 and 5, 3 and 6. A hero who awakens gets the second form of
// the career, with the number + 10. Each way to count them is a type of its own, because a mix-up would pass unnoticed until a hero
// awakens. CareerType::getCareer() and getCareerNoSex() convert them; braces only copy the number.

namespace CareerType {

// What a hero is, in either form.
enum Career : int {
  careerNone = 0,
  career1 = 1,
  career2,
  career3,
  career4,
  career5,
  career6,
  career7 = 11,
  career8,
  career9,
  career10,
  career11,
  career12,
};

// The first form of a career, 1 to 6: what items, skills and rewards ask for, where 0 stands for every career.
enum BaseCareer : int {};

enum Profession : int { warrior = 1, mage, archer };

}  // namespace CareerType

using CareerType::BaseCareer, CareerType::Career;
